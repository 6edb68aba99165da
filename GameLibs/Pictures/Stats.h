#pragma once

#include <string>

#include "GameLibs/Widgets/ExLabel.h"

// "攻撃：1,234": a caption around the place, and its value on the right, which is what comes back.
ExLabel* addStat(engine::Node& panel, engine::Vec place, const std::string& caption,
                 const std::string& value);
ExLabel* addStat(engine::Node& panel, engine::Vec place, const std::string& caption, int value);
// Of one such line.
float statHeight();

// The values of a block of such lines, for screens that change them or write beside them. Null
// where the block has no such line.
struct Stats
{
    ExLabel* rarity = nullptr;
    ExLabel* attack = nullptr;
    ExLabel* defence = nullptr;
};
