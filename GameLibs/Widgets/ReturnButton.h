#pragma once

#include "engine/Menu.h"

// The return button, which slides up into the lower left corner:
//
//     _return = add(ReturnButton::create({this, [this] { askBeforeLeaving(); }}));
//
// To keep the player from leaving, disable it like any menu.
class ReturnButton : public engine::Menu
{
public:
    enum Spot { Corner, BelowHeadline, BelowHeader, BesideHeader };

    static engine::Ref<ReturnButton> create(engine::Call<> press, Spot spot = Corner)
    {
        return engine::make<ReturnButton>(std::move(press), spot);
    }

    ReturnButton(engine::Call<> press, Spot spot);
};
