#pragma once

#include "Classes/Market/Summon/SummonRules.h"
#include "GameLibs/Widgets/TextStyle.h"
#include "engine/Sprite.h"

// The differences between a summon's row in the list and its button in the catalogue.
struct SummonButtonLook
{
    const char* stoneBackground;
    TextStyle collaboTitle;
    float titleOffset;  // to the right of the middle, in points
    float freeBadgeX;   // as a part of the plate's width
};

// The summon's title and icon, with badges for better odds and a free draw.
engine::Ref<engine::Sprite> createSummonPlate(const LotGachaData& gacha,
                                              const SummonButtonLook& look);
// A plate with any title and icon, and without badges.
engine::Ref<engine::Sprite> createPlate(const std::string& background, const std::string& title,
                                        const TextStyle& style, float titleOffset,
                                        const engine::Ref<engine::Sprite>& icon);
