#pragma once

#include <string>
#include <vector>

namespace engine {

// The names of the textures in Texture's cache, to find those that a screen has left behind.
std::vector<std::string> cachedTextures();

}  // namespace engine
