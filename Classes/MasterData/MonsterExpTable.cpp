#include "Classes/MasterData/MonsterExpTable.h"

MonsterExpTable::MonsterExpTable() : MasterTable("MonsterExpTable", 7, Empty::IsAnError)
{
}

std::vector<int> MonsterExpTable::read(const Row& row) const
{
    return row.numbers(1, ":");
}
