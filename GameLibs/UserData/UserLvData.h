#pragma once

#include "Classes/MasterData/LevelData.h"
#include "Classes/MasterData/MasterTable.h"

// What the player grows by with each level.
class UserLvData : public MasterTable<_UserLvGrowData>
{
public:
    UserLvData();

    // Room in the union and size of the hero's gauge that a player of this level has come to.
    int unionRoom(int level) const { return sum(level, &_UserLvGrowData::unionRoom); }
    int heroGauge(int level) const { return sum(level, &_UserLvGrowData::heroGauge); }

private:
    _UserLvGrowData read(const Row& row) const override;
    int sum(int level, int _UserLvGrowData::*growth) const;
};
