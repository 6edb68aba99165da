#pragma once

#include "Classes/Market/Summon/SummonRules.h"
#include "GameLibs/Widgets/TextStyle.h"
#include "engine/Sprite.h"

// How a summon is offered, as a row of the list and as the catalogue's button.
struct SummonButtonLook
{
    const char* stoneBackground;
    TextStyle collaboTitle;
    float titleOffset;  // to the right of the middle, in points
};

// The summon's title and icon, with badges for better odds and a free draw.
engine::Ref<engine::Sprite> createSummonPlate(const LotGachaData& gacha,
                                              const SummonButtonLook& look);
// A plate of the same kind with any title and icon.
engine::Ref<engine::Sprite> createPlate(const std::string& background, const std::string& title,
                                        const TextStyle& style, float titleOffset,
                                        const engine::Ref<engine::Sprite>& icon);
