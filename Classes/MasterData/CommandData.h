#pragma once

#include <string>

// What a weapon lets its monster do in battle.
struct _CommandData
{
    unsigned id = 0;
    std::string name;
    std::string detail;
    int actionKind = 0;
    double damageFactor = 0;
    int cost = 0;  // gauge points
    float coolSeconds = 0;
    int column7 = 0;
};
