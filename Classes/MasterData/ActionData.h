#pragma once

#include <array>
#include <string>
#include <vector>

// What an enemy can do in battle, and when.
struct _ActionData
{
    unsigned id = 0;
    int kind = 0;
    int target = 0;
    int targets = 0;  // their number, or their tribe
    int subKind = 0;
    float value = 0;
    float value2 = 0;
    int seconds = 0;
    std::string name;
    std::array<std::array<int, 2>, 3> conditions{};  // three numbers, for two conditions
    std::vector<int> cycle;                          // its length, and the turn in it
    int priority = 0;
    int cutIn = 0;
    int cutInParameter = 0;
    int presentation = 0;
};
