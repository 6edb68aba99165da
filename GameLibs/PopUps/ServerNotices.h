#pragma once

#include <string>

#include "engine/Node.h"

// What the server link shows the player leads, at its worst, out of the game: to scenes of the
// start-up area, which provides them.
engine::Ref<engine::Node> createMainteScene(const std::string& message);
engine::Ref<engine::Node> createPrisonScene();
