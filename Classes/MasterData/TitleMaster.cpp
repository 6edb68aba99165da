#include "Classes/MasterData/TitleMaster.h"

TitleMasterData TitleMaster::read(const Row& row) const
{
    TitleMasterData record;
    record.id = row.id(0);
    return record;
}
