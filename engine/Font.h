#pragma once

#include <SDL_ttf.h>

#include <string>

namespace engine {

// A font file among the resources, opened for an em of so many pixels. A missing one is replaced
// by another font in use; null when there is none.
TTF_Font* openFont(const std::string& name, float pixels);

}  // namespace engine
