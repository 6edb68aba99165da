#include "Classes/MasterData/ActionMaster.h"

_ActionData ActionMaster::read(const Row& row) const
{
    _ActionData record;
    record.id = row.id(0);
    return record;
}
