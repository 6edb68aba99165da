#pragma once

#include <string>

#include "engine/Sprite.h"

// The ribbon that names a screen, placed by its middle.
namespace Headline {

engine::Ref<engine::Sprite> create(const std::string& text);
// A ribbon with any node in place of the text.
engine::Ref<engine::Sprite> create(const engine::Ref<engine::Node>& content);
void setContent(engine::Node& ribbon, const engine::Ref<engine::Node>& content);

}  // namespace Headline
