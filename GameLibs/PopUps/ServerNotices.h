#pragma once

#include <string>

#include "engine/Node.h"

// The scenes to which a server notice can force the player out of the game. The start-up area
// defines them.
engine::Ref<engine::Node> createMainteScene(const std::string& message);
engine::Ref<engine::Node> createPrisonScene();
