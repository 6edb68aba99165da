#include "Classes/MasterData/ItemMaster.h"

_ItemData ItemMaster::read(const Row& row) const
{
    _ItemData record;
    record.id = row.id(0);
    return record;
}
