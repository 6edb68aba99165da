#pragma once

#include <array>
#include <string>
#include <vector>

// The ultimate skill of a monster or an avatar.
struct _UrSkillData
{
    struct Effect
    {
        int kind = 0;
        int target = 0;
        int tribe = 0;
        int subKind = 0;
        float value = 0;
        float value2 = 0;
    };

    unsigned id = 0;
    std::string name;
    int chargeSeconds = 0;
    int coolSeconds = 0;
    int chargeCost = 0;  // gauge points
    std::vector<int> presentation;
    std::array<Effect, 2> effects{};
    int seconds = 0;
    std::string info;
};
