#pragma once

#include "Classes/MasterData/AreaData.h"
#include "Classes/MasterData/MasterTable.h"

// All areas of the adventure.
class AreaMaster : public MasterTable<_AreaData>
{
public:
    AreaMaster();

private:
    _AreaData read(const Row& row) const override;
};
