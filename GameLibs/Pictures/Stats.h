#pragma once

#include <string>

#include "GameLibs/Widgets/ExLabel.h"

// Adds a line such as "攻撃：1,234": the caption centred on `place`, the value on its right.
// Returns the value's label.
ExLabel* addStat(engine::Node& panel, engine::Vec place, const std::string& caption,
                 const std::string& value);
ExLabel* addStat(engine::Node& panel, engine::Vec place, const std::string& caption, int value);
// The height of one such line, in points.
float statHeight();

// The values of a block of such lines, for screens that change them or write beside them. Null
// where the block has no such line.
struct Stats
{
    ExLabel* rarity = nullptr;
    ExLabel* attack = nullptr;
    ExLabel* defence = nullptr;
};
