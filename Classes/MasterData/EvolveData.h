#pragma once

#include <array>

#include "Classes/MasterData/Goods.h"
#include "GameLibs/GameData/TimeWindow.h"

// How one monster becomes another.
struct _EvolveData
{
    unsigned id = 0;
    unsigned from = 0;
    unsigned to = 0;
    std::array<_MaterialData, 5> materials{};  // item 0: none
    int price = 0;                             // gold
    bool limited = false;                      // to this time
    TimeWindow window;
};
