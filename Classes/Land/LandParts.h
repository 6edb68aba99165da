#pragma once

#include <optional>
#include <string>

#include "GameLibs/GameData/Place.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/Widgets/FrameTimeline.h"
#include "GameLibs/Widgets/ScreenTools.h"

// Small pieces that several of the land's screens are built from.

// Adds the wide button that stands `lift` points above the footer.
engine::MenuItem* addMainButton(engine::Menu& menu, const std::string& caption,
                                engine::Call<> press, float lift = 0);
// Adds the card that stands between the stage and the main button.
engine::Sprite* addCard(engine::Node& screen, int z = 0, float buttonLift = 0);
// Adds a button in the stage's lower left corner, or `drop` points lower.
void addStageCornerButton(engine::Node& screen, const std::string& picture,
                          const std::string& caption, engine::Call<> press, float drop = 0);

// Adds the red title in a panel's upper left corner.
void addPanelTitle(engine::Node& panel, const std::string& title);
// Adds a caption that ends at the place, and the gold behind it: red when the player has less.
void addCost(engine::Node& panel, const std::string& caption, engine::Vec place,
             std::optional<int> gold);

// Puts BuyStone, which leads to `shop`, and Cancel under the open popup.
void offerStoneShop(engine::Node& screen, Place shop);

// Asks for the party check if the player came from there, and returns true then.
bool returnToStartCheck();

// Adds a black mask of the window's width, from the height `bottom` up to `top`.
engine::Node* addShade(engine::Node& screen, std::uint8_t opacity, float top, int z,
                       float bottom = 0);

// Reads the smoke's large sheet beside the main thread.
void prepareSmoke();
// Adds a puff of smoke, which stands still until blowSmoke().
engine::Sprite* addSmoke(engine::Node& parent, engine::Vec place);
// The smoke spreads for kSmokeSeconds, and removes itself.
inline constexpr float kSmokeSeconds = framesToSeconds(34);
void blowSmoke(engine::Sprite& smoke);
