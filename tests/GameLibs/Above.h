#pragma once

#include <string>
#include <vector>

#include "GameLibs/Core/Judgement.h"

// The game above the server link, for tests of rooms that don't reach up to it: a test sets the
// situation, and reads the notices that the player would be shown.
struct Above
{
    struct Shown
    {
        Notice notice;
        int code;
        std::string text;
        bool operator==(const Shown&) const = default;
    };

    Situation situation;
    std::vector<Shown> shown;
};

inline Above above;
