#include "Classes/MasterData/BlendMaster.h"

_BlendData BlendMaster::read(const Row& row) const
{
    _BlendData record;
    record.id = row.id(0);
    return record;
}
