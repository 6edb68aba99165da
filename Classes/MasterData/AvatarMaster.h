#pragma once

#include "Classes/MasterData/AvatarData.h"
#include "Classes/MasterData/MasterTable.h"

// The guises of the player's hero.
class AvatarMaster : public MasterTable<_AvatarData>
{
public:
    AvatarMaster();

private:
    _AvatarData read(const Row& row) const override;
};
