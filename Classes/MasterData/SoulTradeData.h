#pragma once

#include <string>

// An offer of the soul shop.
struct SoulTradeData
{
    unsigned soulId = 0;
    unsigned groupId = 0;
    int kind = 0;  // of what it gives
    std::string name;
    std::string text;
    int price = 0;  // souls
    int amount = 0;
    int limit = 0;  // trades; 0: none
    int targetId = 0;
    int column9 = 0;
    int column10 = 0;
    int column11 = 0;
};
