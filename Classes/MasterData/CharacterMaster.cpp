#include "Classes/MasterData/CharacterMaster.h"

_CharacterData CharacterMaster::read(const Row& row) const
{
    _CharacterData record;
    record.id = row.id(0);
    return record;
}
