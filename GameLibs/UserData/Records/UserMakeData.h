#pragma once

#include <ctime>

// One of the workshop's slots.
struct _MakeSlotData
{
    int recipeId = 0;        // 0 empty, -1 locked
    int count = 0;           // of the product
    std::time_t finish = 0;  // in the server's time
    int attackBonus = 0;     // inherited from the materials
    int defenceBonus = 0;

    bool operator==(const _MakeSlotData&) const = default;
};

// The player's choices in the workshop, and how far its lists are scrolled down, in points.
struct MakeChoice
{
    int slot = 0;
    int kind = 0;       // of item
    unsigned item = 0;  // the id of a recipe or an item, or a weapon's unique id
    int category = 0;

    float weaponScroll = 0;
    float otherScroll = 0;
    float materialSaleScroll = 0;
    float specialSaleScroll = 0;
    float weaponRefineScroll = 0;
    float guardRefineScroll = 0;
};
