#pragma once

#include "Classes/MasterData/EvolveData.h"
#include "Classes/MasterData/MasterTable.h"

// What monsters can become.
class EvolveMaster : public MasterTable<_EvolveData>
{
public:
    EvolveMaster() : MasterTable("EvolveMaster", 13) {}

private:
    _EvolveData read(const Row& row) const override;
};
