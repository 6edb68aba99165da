#pragma once

#include <ctime>
#include <string>

// An item that has been used and works for a time.
struct UseItemEffectData
{
    std::string text;
    int type = 0;           // a define ITEM_EFFECT_TYPE_…
    unsigned targetId = 0;  // the item's id; for an opened area the area's id
    std::time_t expiry = 0;
};
