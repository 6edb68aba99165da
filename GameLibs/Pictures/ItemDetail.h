#pragma once

#include "Classes/MasterData/CommandData.h"
#include "Classes/MasterData/ItemData.h"
#include "engine/Sprite.h"

// The panel that says all about an item of the player's: its numbers, who may carry it, what it
// lets its monster do, what it is and where it is found. The numbers are those of the player's own
// piece.
engine::Ref<engine::Sprite> createItemDetailSprite(const _ItemData& item, int attack, int defence,
                                                   const _CommandData& command);
