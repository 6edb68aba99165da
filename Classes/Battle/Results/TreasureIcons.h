#pragma once

#include <string>

#include "GameLibs/UserData/Records/StageResultData.h"
#include "engine/Sprite.h"

class MasterData;

// The icon and the name of a treasure box's content. An unknown kind of content has an empty frame
// and no name.

engine::Ref<engine::Sprite> createTreasureIcon(const MasterData& master,
                                               const GetTreasureData& box);
std::string treasureName(const MasterData& master, const GetTreasureData& box);

// The size of a heap of coins, 1 to 5; 0 for no gold.
int coinTier(int gold);
