#pragma once

#include "engine/Menu.h"

// Pieces that the screens of parties and equipment share.

// Asks for the party check if the player came from there, and returns true then.
bool returnToStartCheck();

// Adds a button in the stage's lower left corner, or `drop` points lower.
void addStageCornerButton(engine::Node& screen, const std::string& picture,
                          const std::string& caption, engine::Call<> press, float drop = 0);
