#pragma once

#include <array>
#include <string>
#include <vector>

// An action of an enemy in battle, with the conditions for using it.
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
    int targets = 0;  // the number of targets, or their tribe
    int subKind = 0;
    float value = 0;
    float value2 = 0;
    int seconds = 0;
    std::string name;
    std::array<Condition, 2> conditions{};
    std::vector<int> cycle;  // the cycle's length in turns (0: no cycle), and the action's turn
    int priority = 0;
    int cutIn = 0;
    int cutInParameter = 0;
    int presentation = 0;
};
