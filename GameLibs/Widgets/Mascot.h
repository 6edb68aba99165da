#pragma once

#include "engine/Sprite.h"

// The mascot shows that the game is busy. It jumps `height` points once a second, or spins.
engine::Sprite* addJumpingMascot(engine::Node& parent, engine::Vec place, float height);
engine::Sprite* addSpinningMascot(engine::Node& parent, engine::Vec place,
                                  float degreesPerSecond = 360);
