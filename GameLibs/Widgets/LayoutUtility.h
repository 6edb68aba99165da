#pragma once

#include <string>

#include "GameLibs/Widgets/TextStyle.h"
#include "engine/Menu.h"

// Nearly every button of the game is one picture with a caption on it, which grows a little under
// the finger and lies in the shade while it is disabled:
//
//     menu->add(createPushScaleMenuItem({"cellBg.png", generalText("Decision")},
//                                       {this, [this] { decide(); }}, {160, 80}));
namespace LayoutUtility {

struct Button
{
    std::string image;
    std::string caption = {};
    TextStyle style = purpleText(18);
    engine::Vec captionOffset = {};  // from the middle
    std::string overlay = {};        // a picture on it while it is enabled
    engine::Vec overlayPlace = {};
};

engine::MenuItem::Look createBaseButtonList(const Button& button);

engine::Ref<engine::MenuItem> createPushScaleMenuItem(engine::MenuItem::Look look,
                                                      engine::Call<> press, engine::Vec place = {});
engine::Ref<engine::MenuItem> createPushScaleMenuItem(const Button& button, engine::Call<> press,
                                                      engine::Vec place = {});

// Shrinks what is wider than its place: a text with a long name in it.
void fitWidth(engine::Node& node, float width);

// How popups and their buttons come and go.
void popIn(engine::Node& node);
engine::Action popOut();

}  // namespace LayoutUtility
