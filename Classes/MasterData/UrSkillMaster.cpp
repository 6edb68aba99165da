#include "Classes/MasterData/UrSkillMaster.h"

_UrSkillData UrSkillMaster::read(const Row& row) const
{
    _UrSkillData record;
    record.id = row.id(0);
    return record;
}
