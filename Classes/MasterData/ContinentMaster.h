#pragma once

#include "Classes/MasterData/ContinentData.h"
#include "Classes/MasterData/MasterTable.h"

// The continents, in the order in which the player reaches them.
class ContinentMaster : public MasterTable<ContinentData>
{
public:
    ContinentMaster();

private:
    ContinentData read(const Row& row) const override;
};
