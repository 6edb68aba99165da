#pragma once

#include "GameLibs/GameData/AdventureSettings.h"
#include "engine/Node.h"

// Adds a blinking button to the stage's lower left corner. Its popup says which
// tribes and which monsters are stronger in the area, and by how much.
void addTypeBonusButton(engine::Node& screen, const TypePowerUp& bonus);
