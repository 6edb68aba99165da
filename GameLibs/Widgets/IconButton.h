#pragma once

#include <cstddef>
#include <optional>
#include <string>

#include "engine/Menu.h"
#include "engine/Sprite.h"

// The half-width button of the areas' menus: an icon on the left, a caption on the right.
//
//     addIconButton(*menu, {generalText("Weapon"), "iconWeapon.png"}, iconButtonPlace(0),
//                   {this, [this] { pushWeaponButton(); }});
struct IconButton
{
    struct Layout
    {
        float iconX = 0.2f;                 // part of the button's width
        float iconAnchorX = 0.5f;           // part of the icon's width
        std::optional<float> captionShift;  // points right of the middle; none is the menus' place
    };

    std::string caption;  // shrunk to fit the button
    std::string icon;
    float captionScale = 1;
    Layout layout{};
};

// For an icon without a frame: the picture book's categories and the filter's tribes.
inline constexpr IconButton::Layout kBareIconLayout{
    .iconX = 0.1f, .iconAnchorX = 0, .captionShift = 25};

// The button as a plain picture, for the rows of a list.
engine::Ref<engine::Sprite> createIconButtonFace(const IconButton& button);
// The button grows under the finger, and is darkened while disabled.
engine::MenuItem* addIconButton(engine::Menu& menu, const IconButton& button, engine::Vec place,
                                engine::Call<> press);

// The place of a button in two columns below the stage, counted from 0 in reading order.
engine::Vec iconButtonPlace(std::size_t index);
