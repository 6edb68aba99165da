#pragma once

#include "engine/Menu.h"

// The way back, which slides up into the lower left corner:
//
//     _return = add(ReturnButton::create({this, [this] { returnScene(kMenu); }}));
//
// While the way back is closed it is disabled like any menu.
class ReturnButton : public engine::Menu
{
public:
    enum Place { Corner, BelowHeadline, BelowHeader, BesideHeader };

    static engine::Ref<ReturnButton> create(engine::Call<> press, Place place = Corner)
    {
        return engine::make<ReturnButton>(std::move(press), place);
    }

    ReturnButton(engine::Call<> press, Place place);
};
