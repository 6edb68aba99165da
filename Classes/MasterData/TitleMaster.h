#pragma once

#include "Classes/MasterData/MasterTable.h"
#include "Classes/MasterData/TitleMasterData.h"

// The honours that a player can win.
class TitleMaster : public MasterTable<TitleMasterData>
{
public:
    TitleMaster();

private:
    TitleMasterData read(const Row& row) const override;
};
