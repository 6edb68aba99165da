#pragma once

#include "Classes/MasterData/DungeonData.h"
#include "Classes/MasterData/MasterTable.h"

// All dungeons.
class DungeonMaster : public MasterTable<DungeonData>
{
public:
    DungeonMaster();

private:
    DungeonData read(const Row& row) const override;
};
