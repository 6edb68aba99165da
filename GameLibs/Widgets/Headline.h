#pragma once

#include <string>

#include "engine/Sprite.h"

// The ribbon that names a screen, placed by its middle.
namespace Headline {

engine::Ref<engine::Sprite> create(const std::string& text);

}  // namespace Headline
