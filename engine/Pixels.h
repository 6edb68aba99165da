#pragma once

#include <cstddef>
#include <memory>
#include <optional>
#include <span>

#include "engine/Geometry.h"

struct SDL_Surface;

namespace engine {

// A picture in the computer's own memory, 32 bits a texel with straight alpha.
using Pixels = std::shared_ptr<SDL_Surface>;

// Creates a picture filled with transparent white.
Pixels makePixels(int width, int height);
// From the bytes of a PNG or JPEG; nothing when they are no picture.
Pixels decodePixels(std::span<const std::byte> bytes);

// In texels, from the first 24 bytes of a PNG; nothing when they aren't those.
std::optional<Size> pngSize(std::span<const std::byte> start);

// True when no texel is transparent.
bool isOpaque(const Pixels& pixels);

// The outline of a white picture: its shape moved by `reach` texels into so many of eight
// directions, the corners first. It is `reach` texels larger on each side.
Pixels outlineOf(const Pixels& shape, int reach, int directions);

// A copy with every edge repeated once, so that its neighbours on a page don't shine in.
Pixels withBorder(const Pixels& pixels);

}  // namespace engine
