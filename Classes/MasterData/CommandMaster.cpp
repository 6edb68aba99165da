#include "Classes/MasterData/CommandMaster.h"

_CommandData CommandMaster::read(const Row& row) const
{
    _CommandData record;
    record.id = row.id(0);
    return record;
}
