#pragma once

#include "Classes/MasterData/MasterTable.h"
#include "Classes/MasterData/SkillData.h"

// The special skills of monsters.
class SkillMaster : public MasterTable<_SkillData>
{
public:
    SkillMaster();

private:
    _SkillData read(const Row& row) const override;
};
