#pragma once

#include <string>

#include "GameLibs/Widgets/SharedPictures.h"
#include "GameLibs/Widgets/TextStyle.h"
#include "engine/Menu.h"

// Nearly every button of the game is one picture with a caption on it, which grows a little under
// the finger and lies in the shade while it is disabled. Screens add one with addButton() of
// ScreenTools.h.
namespace LayoutUtility {

// The tint of a small disabled button: as under black at an opacity of 96.
inline constexpr engine::Color kDisabledTint{159, 159, 159};

struct Button
{
    std::string image;
    std::string caption = {};
    TextStyle style = purpleText(18);
    engine::Vec captionOffset = {};  // from the middle
    std::string pressedImage = {};   // shown under the finger instead of growing
    std::string disabledImage = {};  // shown while disabled instead of the shade
};

// The button's three faces: at rest, pressed and disabled.
engine::MenuItem::Look createBaseButtonList(const Button& button);

engine::Ref<engine::MenuItem> createPushScaleMenuItem(engine::MenuItem::Look look,
                                                      engine::Call<> press, engine::Vec place = {});
engine::Ref<engine::MenuItem> createPushScaleMenuItem(const Button& button, engine::Call<> press,
                                                      engine::Vec place = {});

// A place on a node, as parts of its size: {0.5f, 0.5f} is its middle.
engine::Vec placeOn(const engine::Node& node, engine::Vec part);
// Scales a node down to `width` points if it is wider, such as a label with a long name.
void fitWidth(engine::Node& node, float width);

// The animations with which popups and their buttons appear and disappear.
void popIn(engine::Node& node);
engine::Action popOut();

}  // namespace LayoutUtility
