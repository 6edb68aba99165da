#include "Classes/MasterData/EvolveMaster.h"

_EvolveData EvolveMaster::read(const Row& row) const
{
    _EvolveData record;
    record.id = row.id(0);
    return record;
}
