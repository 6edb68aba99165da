#include "Classes/MasterData/TitleMaster.h"

TitleMaster::TitleMaster() : MasterTable("TitleMaster", 9)
{
}

TitleMasterData TitleMaster::read(const Row& row) const
{
    return {
        .id = row.id(0),
        .name = std::string(row.text(1)),
    };
}
