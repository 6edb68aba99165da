#pragma once

#include <functional>

#include "GameLibs/GameData/Place.h"
#include "engine/Menu.h"

// Adds the blinking button in the stage's lower right corner that tells friends of a rare monster.
// It is hidden until the screen shows the returned menu. A press opens the share screen with
// `sharedId()`, a monster's or an event's id; from there the player comes to `back`.
engine::Menu* addShareButton(engine::Node& screen, Place back, std::function<unsigned()> sharedId);
