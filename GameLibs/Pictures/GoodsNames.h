#pragma once

#include <string>

// The displayed name of a reward or gift.
struct GoodsName
{
    std::string name;
    std::string unit;  // follows the amount
};

// The kind is one of the defines USER_MAIL_DISTRIBUTION_TYPE_…; one that this version of the game
// doesn't know has no name.
GoodsName findGoodsName(int kind, unsigned id);
