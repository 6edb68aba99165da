#include "Classes/MasterData/SkillMaster.h"

_SkillData SkillMaster::read(const Row& row) const
{
    _SkillData record;
    record.id = row.id(0);
    return record;
}
