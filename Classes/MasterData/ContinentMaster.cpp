#include "Classes/MasterData/ContinentMaster.h"

ContinentMaster::ContinentMaster() : MasterTable("ContinentMaster", 3, Empty::IsAnError)
{
}

ContinentData ContinentMaster::read(const Row& row) const
{
    return {
        .id = row.id(0),
        .name = std::string(row.text(2)),
        .lastArea = row.id(4),
        .clearingArea = row.id(5),
        .areas = row.ids(6, ":"),
    };
}
