#pragma once

#include <string>

// An offer of the soul shop.
struct SoulTradeData
{
    unsigned soulId = 0;
    unsigned groupId = 0;
    int kind = 0;  // the kind of goods given
    std::string name;
    std::string text;
    int price = 0;  // souls
    int amount = 0;
    int limit = 0;     // the most trades; 0: no limit
    int targetId = 0;  // the id of the item, monster, avatar or title given
};
