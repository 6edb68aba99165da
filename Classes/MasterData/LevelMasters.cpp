#include "Classes/MasterData/LevelMasters.h"

#include <utility>

ExperienceMaster::ExperienceMaster() : LevelTable("ExpData", 1, Empty::IsAnError, "csv")
{
}

int ExperienceMaster::read(const Row& row) const
{
    return row.number(2);
}

ExtensionMaster::ExtensionMaster(std::string tag, int number)
    : LevelTable(std::move(tag), number, Empty::IsAnError, "csv")
{
}

ExtensionLevel ExtensionMaster::read(const Row& row) const
{
    return {.value = row.number(2), .price = row.number(1)};
}
