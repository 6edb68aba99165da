#pragma once

#include "engine/Call.h"
#include "engine/Sprite.h"

// Nine missions for beginners lie as panels over a picture. Completing a mission opens its panel,
// and every third mission brings a prize.

// The missions, by the number of their panel.
namespace mission {

enum Panel {
    kAdventure,
    kSlot,
    kUnion,
    kSummon,
    kFusion,
    kSkill,
    kLogin,
    kMake,
    kTutorial,
    kCount
};
inline constexpr int kLoginDays = 3;  // that kLogin asks for

}  // namespace mission

// Reads the board's pictures beside the main thread. achievePanelMission() does so too.
void preparePanelBoard();

// Marks a mission as done. The first time, the server is told and the board waits to be shown.
void achievePanelMission(mission::Panel panel);

// Shows in the shared popup how the panel opens, and the prize, which it then loads from the
// server. Calls `done` once the player has seen it, or at once when there is nothing to show. Until
// then the game mustn't send its own count of the gold, which lacks the prize.
void createPanelAction(engine::Node& screen, engine::Call<> done);
// Tells a player who sees the board for the first time about the prize of three missions.
void showPanelGreeting();

// The board with the panels that are still closed. A panel's tag is its number.
engine::Ref<engine::Sprite> createPanelBoard();
// The monster that the ninth mission brings.
engine::Ref<engine::Sprite> createClearBonusIcon();
