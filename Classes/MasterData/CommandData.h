#pragma once

#include <string>

// A battle command that a weapon gives its monster.
struct _CommandData
{
    unsigned id = 0;
    std::string name;
    std::string detail;
    int actionKind = 0;
    double damageFactor = 0;
    int cost = 0;  // gauge points
    float coolSeconds = 0;
};
