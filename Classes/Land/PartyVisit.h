#pragma once

#include "GameLibs/Stage/CharacterStage.h"
#include "engine/Menu.h"

// Pieces that the screens of parties and equipment share.

// For the first screen of a visit: puts the selected party on the stage.
void receiveParty(CharacterStage& stage, bool withWeapons);

// Asks for the party check if the player came from there, and returns true then.
bool returnToStartCheck();

// Adds a button in the stage's lower left corner, or `drop` points lower.
void addStageCornerButton(engine::Node& screen, const std::string& picture,
                          const std::string& caption, engine::Call<> press, float drop = 0);
