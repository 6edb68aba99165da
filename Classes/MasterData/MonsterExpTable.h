#pragma once

#include <vector>

#include "Classes/MasterData/MasterTable.h"

// The experience that monsters need at each level, beginning at level 1, to reach the next. The key
// is the tribe; from ultra rare on, the tribe plus MONSTER_TYPE_MAX.
class MonsterExpTable : public MasterTable<std::vector<int>>
{
public:
    MonsterExpTable();

private:
    std::vector<int> read(const Row& row) const override;
};
