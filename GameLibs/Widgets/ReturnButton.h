#pragma once

#include "engine/Menu.h"

// The return button, which slides up into the lower left corner:
//
//     _return = add(ReturnButton::create({this, [this] { askBeforeLeaving(); }}));
//
// To keep the player from leaving, disable the button like any menu.
class ReturnButton : public engine::Menu
{
public:
    // UpperCorner is for a screen without a header.
    enum Spot { LowerCorner, UpperCorner };

    static engine::Ref<ReturnButton> create(engine::Call<> press, Spot spot = LowerCorner)
    {
        return engine::make<ReturnButton>(std::move(press), spot);
    }

    ReturnButton(engine::Call<> press, Spot spot);
};
