#pragma once

#include <array>
#include <ctime>

#include "Classes/MasterData/Goods.h"

// How one monster becomes another.
struct _EvolveData
{
    unsigned id = 0;
    unsigned from = 0;
    unsigned to = 0;
    std::array<_MaterialData, 5> materials{};  // item 0: none
    int price = 0;                             // gold
    bool limited = false;                      // to the time from start to end
    std::time_t start = 0;
    std::time_t end = 0;
};
