#pragma once

#include <map>
#include <vector>

#include "Classes/MasterData/DialogData.h"
#include "Classes/MasterData/MasterRows.h"
#include "Classes/MasterData/MonstersQuestMasterData.h"

// The quests of the monsters' families, each with its difficulties, and the talks of one stage.
class MonstersQuestMaster : public MasterRows
{
public:
    MonstersQuestMaster() : MasterRows("MonstersQuestMaster", 15) {}

    using Difficulties = std::map<unsigned, _monstersQuestMasterData>;

    // All quests, by the group of their family.
    const std::map<unsigned, Difficulties>& records() const { return _groups; }
    // Empty for a family without a quest.
    const Difficulties& getMonstersQuestDataTribeGroup(unsigned group) const;
    const _monstersQuestMasterData& getMonstersQuestDataTribeGroup(unsigned group,
                                                                   unsigned difficulty) const;

    static constexpr int kPower = 1;    // a factor for attack and defence
    static constexpr int kUrSkill = 2;  // so many ultimate skills on
    // What the whole family gains at a step of the quest, which is one above the difficulty
    // cleared.
    double getCompleteBonus(unsigned group, int kind, int step) const;

    // Asks for the talks of a stage, which take the place of the last ones.
    void createMonstersQuestDialogData(unsigned group, unsigned difficulty, unsigned stage);
    // Poll once a frame: true when the talks have arrived.
    bool checkCreateMonstersQuestDialogData();
    Talks talks;

private:
    void readAll(const std::vector<Row>& rows) override;

    std::map<unsigned, Difficulties> _groups;
    Exchange _stage{"/monsters_quest/dialog.php", "MonsterQuestDialog"};
};
