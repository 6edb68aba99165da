#pragma once

#include <ctime>

// One of the workshop's places.
struct _MakeSlotData
{
    int recipeId = 0;  // 0 empty, -1 locked
    int count = 0;     // of the product
    std::time_t finish = 0;
    int attackBonus = 0;  // inherited from what it is made of
    int defenceBonus = 0;
};
