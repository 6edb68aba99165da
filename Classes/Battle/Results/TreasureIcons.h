#pragma once

#include <string>

#include "GameLibs/UserData/StageResultData.h"
#include "engine/Sprite.h"

class MasterData;

// What an opened treasure box shows. An unknown kind of content has an empty frame and no name.

engine::Ref<engine::Sprite> createTreasureIcon(const MasterData& master,
                                               const GetTreasureData& box);
std::string treasureName(const MasterData& master, const GetTreasureData& box);

// The size of a heap of coins, 1 to 5; 0 for no gold.
int coinTier(int gold);
