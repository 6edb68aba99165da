#pragma once

#include <array>

#include "Classes/MasterData/Goods.h"
#include "GameLibs/GameData/TimeWindow.h"

// A recipe by which one monster evolves into another.
struct _EvolveData
{
    unsigned id = 0;
    unsigned from = 0;
    unsigned to = 0;
    std::array<_MaterialData, 5> materials{};  // unused entries have item id 0
    int price = 0;                             // gold
    bool limited = false;                      // available only within `window`
    TimeWindow window;
};
