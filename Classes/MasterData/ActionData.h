#pragma once

#include <array>
#include <string>
#include <vector>

// What an enemy can do in battle, and when.
struct _ActionData
{
    // A condition for the action: hit points in percent, or the previous action.
    struct Condition
    {
        int kind = 0;  // 0: none
        int from = 0;
        int to = 0;
    };

    unsigned id = 0;
    int kind = 0;
    int target = 0;
    int targets = 0;  // their number, or their tribe
    int subKind = 0;
    float value = 0;
    float value2 = 0;
    int seconds = 0;
    std::string name;
    std::array<Condition, 2> conditions{};
    std::vector<int> cycle;  // its length, and the turn in it
    int priority = 0;
    int cutIn = 0;
    int cutInParameter = 0;
    int presentation = 0;
};
