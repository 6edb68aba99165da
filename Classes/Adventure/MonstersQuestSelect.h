#pragma once

#include "Classes/Adventure/SelectList.h"
#include "GameLibs/UserData/Records/UserBaseData.h"

// The next stage of one family's quest, which the picture book has chosen. The family's monsters
// walk about above it. A quest with nothing left to play returns to the picture book by itself.
class MonstersQuestSelect : public SelectList
{
public:
    void init() override;
    void proc() override;

private:
    void findNextStage();
    const DungeonData& dungeon() const { return _master.dungeons.find(_dungeonId); }
    bool isWithinReach() const { return dungeon().actionPoints <= _user.me.actionPointMax; }
    engine::Ref<engine::Node> createRow() const;
    void choose();
    void toGuestList();

    unsigned _tribe = 0;
    unsigned _difficulty = 0;
    UserMonstersQuestStageData _progress;  // within the difficulty
    unsigned _length = 0;                  // of the difficulty, in stages
    unsigned _dungeonId = 0;               // 0: nothing is left to play
};
