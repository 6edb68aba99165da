#pragma once

#include "Classes/MasterData/CommandData.h"
#include "Classes/MasterData/ItemData.h"
#include "engine/Sprite.h"

// The detail panel of a player's item: its numbers, the tribes that can carry it, its command, its
// description and where it is found. `attack` and `defence` are those of the player's own piece.
engine::Ref<engine::Sprite> createItemDetailSprite(const _ItemData& item, int attack, int defence,
                                                   const _CommandData& command);
