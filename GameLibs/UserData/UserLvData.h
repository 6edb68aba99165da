#pragma once

#include "Classes/MasterData/LevelData.h"
#include "Classes/MasterData/MasterTable.h"

// The player's gains at each level.
class UserLvData : public MasterTable<_UserLvGrowData>
{
public:
    UserLvData();

    // The union's room and the size of the hero's gauge, summed up to this level.
    int unionRoom(int level) const { return sum(level, &_UserLvGrowData::unionRoom); }
    int heroGauge(int level) const { return sum(level, &_UserLvGrowData::heroGauge); }

private:
    _UserLvGrowData read(const Row& row) const override;
    int sum(int level, int _UserLvGrowData::* growth) const;
};
