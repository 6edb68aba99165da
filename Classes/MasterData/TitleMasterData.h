#pragma once

#include <string>

// An honour that a player can win.
struct TitleMasterData
{
    unsigned id = 0;
    std::string name;
};
