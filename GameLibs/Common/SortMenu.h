#pragma once

#include <functional>

#include "GameLibs/UserData/UserLand.h"
#include "engine/Menu.h"

// The balloon in the upper right corner of a list of monsters, and the menu that it opens: one page
// chooses the order, the other hides types. The choices are kept in UserLand::view(list).
//
//     addSortBalloon(*this, {.list = ListKind::Box, .closed = {this, [this](bool) { refill(); }}});
//
// While the menu is open, the screen and the footer get no touches.
struct SortBalloon
{
    ListKind list;
    // The argument is true when an order was chosen, false after the return button.
    engine::Call<bool> closed;
    std::function<bool()> canOpen = {};
};

// Returns the balloon's menu.
engine::Menu* addSortBalloon(engine::Node& screen, SortBalloon balloon);
