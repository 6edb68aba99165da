#pragma once

#include <cstdint>

#include "GameLibs/Widgets/Bands.h"
#include "engine/Node.h"
#include "engine/Sprite.h"

// A black rectangle for fades and darkness. It covers `size` points up and to the right of its
// place, and fades like any sprite.
engine::Ref<engine::Sprite> createSceneMask(engine::Size size, std::uint8_t opacity = 255);

// A coloured sheet that covers the stage once it is added to it, or to a node at the stage's
// middle.
engine::Ref<engine::ColorLayer> createStageSheet(engine::Color color, std::uint8_t opacity,
                                                 float height = kStageHeight);
