#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/LayoutUtility.h"
#include "engine/Menu.h"
#include "engine/Sprite.h"

// The one way to put a picture, a text or a button on a node. None of them returns null: a missing
// picture is logged and leaves an empty sprite. Places are in points from the parent's lower left
// corner.

// The point of a node that lies at its place.
namespace pivot {

inline constexpr engine::Vec kMiddle{0.5f, 0.5f};
inline constexpr engine::Vec kLeft{0, 0.5f};
inline constexpr engine::Vec kRight{1, 0.5f};
inline constexpr engine::Vec kTop{0.5f, 1};
inline constexpr engine::Vec kBottom{0.5f, 0};
inline constexpr engine::Vec kTopLeft{0, 1};
inline constexpr engine::Vec kTopRight{1, 1};
inline constexpr engine::Vec kBottomLeft{0, 0};
inline constexpr engine::Vec kBottomRight{1, 0};

}  // namespace pivot

// The middle of a node, as a place for its children.
engine::Vec middleOf(const engine::Node& node);

// Adds any node at a place. The node must not be null.
template <class T>
T* addAt(engine::Node& parent, const engine::Ref<T>& node, engine::Vec place, int z = 0)
{
    node->setPosition(place);
    return parent.add(node, z);
}

engine::Ref<engine::Sprite> createPicture(const std::string& name);
engine::Sprite* addPicture(engine::Node& parent, const std::string& name, engine::Vec place,
                           engine::Vec anchor = pivot::kMiddle, int z = 0);

ExLabel* addLabel(engine::Node& parent, const std::string& text, const TextStyle& style,
                  engine::Vec place, engine::Vec anchor = pivot::kMiddle, int z = 0);

// Adds a number with commas, which can be changed and counted up.
ExLabelNumber* addNumber(engine::Node& parent, std::int64_t number, const TextStyle& style,
                         engine::Vec place, engine::Vec anchor = pivot::kMiddle);
// Adds a round badge with a number, which shrinks to fit within the badge's rim.
engine::Sprite* addBadge(engine::Node& parent, int number, const TextStyle& style,
                         engine::Vec place, engine::Vec anchor = pivot::kMiddle);

// Adds a caption that ends at `place`, and a yellow figure that begins `gap` points further right.
// Returns the figure's label.
ExLabel* addFigureLine(engine::Node& parent, const std::string& caption, const std::string& figure,
                       engine::Vec place, float gap = 0,
                       const TextStyle& captionStyle = whiteText(11));
// Adds "攻撃：12,345", with `place` between the caption's colon and the yellow figure. Returns the
// figure's label.
ExLabel* addCaptionedFigure(engine::Node& parent, const std::string& caption,
                            const std::string& figure, engine::Vec place,
                            const TextStyle& captionStyle = whiteText(11));

// A white text whose lines are centred.
ExLabel* addCentredText(engine::Node& parent, const std::string& text, engine::Vec place,
                        float fontSize = 11);

//     addButton(*_menu, {picture::kRow, generalText("Decision")}, kDecisionPlace,
//               {this, [this] { pushDecision(); }});
engine::MenuItem* addButton(engine::Menu& menu, const LayoutUtility::Button& look,
                            engine::Vec place, engine::Call<> press);

// Adds a button that shows the next of its pictures with each press; index() tells which. The
// pictures are named without ".png", and each has a pressed one that ends in "Pop.png".
engine::MenuItem* addSwitch(engine::Menu& menu, std::span<const char* const> pictures,
                            engine::Vec place);

// The part of a sheet of pictures that shows cell `index`, counted in reading order from 0.
engine::Rect sheetCell(engine::Size cell, int columns, int index);

// Hides and shows a node for ever, each for `seconds`.
engine::Action blinkForever(float seconds);
// Lets a node stay, fade out, stay hidden and fade in again, for ever.
engine::Action fadeForever(float staySeconds, float fadeSeconds, float hiddenSeconds);
// Moves a node by `way` and back for ever, each way in `seconds`.
engine::Action swingForever(float seconds, engine::Vec way);
