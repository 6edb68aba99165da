#pragma once

#include "Classes/MasterData/MasterTable.h"
#include "Classes/MasterData/UrSkillData.h"

// The ultimate skills.
class UrSkillMaster : public MasterTable<_UrSkillData>
{
public:
    UrSkillMaster();

private:
    _UrSkillData read(const Row& row) const override;
};
