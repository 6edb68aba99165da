#pragma once

#include <cstdint>

#include "engine/Sprite.h"

// A black rectangle for fades and darkness. It covers `size` points up and to the right of its
// place, and fades like any sprite.
engine::Ref<engine::Sprite> createSceneMask(engine::Size size, std::uint8_t opacity = 255);
