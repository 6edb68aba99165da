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
    MonstersQuestMaster() : MasterRows("httpConnectMonsterQuestMaster", 15) {}

    using Difficulties = std::map<unsigned, _monstersQuestMasterData>;

    // All quests, by the group of their family.
    const std::map<unsigned, Difficulties>& records() const { return _groups; }
    // A family's difficulties, or one of them; empty for a family without a quest.
    const Difficulties& getMonstersQuestDataTribeGroup(unsigned group) const;
    const _monstersQuestMasterData& getMonstersQuestDataTribeGroup(unsigned group,
                                                                   unsigned difficulty) const;

    // The kinds of getCompleteBonus().
    static constexpr int kPower = 1;    // a factor for attack and defence
    static constexpr int kUrSkill = 2;  // added to the id of the ultimate skill
    // The bonus for all monsters of a family. `step` is the highest cleared difficulty plus 1.
    double getCompleteBonus(unsigned group, int kind, int step) const;

    // Asks for the talks of a stage, which replace the previous `talks`.
    void createMonstersQuestDialogData(unsigned group, unsigned difficulty, unsigned stage);
    // Poll once a frame: true when the talks have arrived.
    bool checkCreateMonstersQuestDialogData();
    Talks talks;

private:
    void readAll(const std::vector<Row>& rows) override;

    std::map<unsigned, Difficulties> _groups;
    static constexpr std::size_t kFirstSpeaker = 1;  // the column in a talk's record
    Exchange _stage{"/monsters_quest/dialog.php", "httpConnectMonsterQuestDialog",
                    talkContent(kFirstSpeaker)};
};
