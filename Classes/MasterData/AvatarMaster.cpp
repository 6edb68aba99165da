#include "Classes/MasterData/AvatarMaster.h"

_AvatarData AvatarMaster::read(const Row& row) const
{
    _AvatarData record;
    record.id = row.id(0);
    return record;
}
