#pragma once

#include "engine/Call.h"
#include "engine/Sprite.h"

// Nine missions for beginners lie as panels over a picture. Completing a mission opens its panel,
// and every third mission brings a prize.

// Records that the mission of a panel, 0 to 8, is done. The first time the server is told, and the
// board waits to be shown.
void achievePanelMission(int panel);

// How the prize of the third or sixth mission gets into the player's record. A screen that has
// reloaded the record since the mission may have the prize already, and must not add it again.
enum class PanelPrize { Add, Reload };

// Shows in the shared popup how the panel opens, and its prize. Calls `done` once the player has
// seen it, or at once when there is nothing to show.
void createPanelAction(engine::Node& screen, engine::Call<> done,
                       PanelPrize prize = PanelPrize::Add);
// Tells a player who sees the board for the first time about the prize of three missions.
void showPanelGreeting();

// The picture, with the panels that are still closed. Each has its number as its tag.
engine::Ref<engine::Sprite> createPanelBoard();
// The monster that the ninth mission brings.
engine::Ref<engine::Sprite> createClearBonusIcon();
