#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/Geometry.h"

struct SDL_Surface;

namespace engine {

// A picture in the computer's own memory, 32 bits a texel with straight alpha.
using Pixels = std::shared_ptr<SDL_Surface>;

// SDL's number for the order red, green, blue, alpha in memory. PNG files and graphics drivers have
// that order too, so that a picture gets from one to the other without being converted.
extern const std::uint32_t kTexelFormat;

// Creates a picture filled with transparent white.
Pixels makePixels(int width, int height);
// From the bytes of a PNG or JPEG; null when they are no picture, or claim a size that can't be
// meant. With `ownDrawing` also from an SVG, which may claim any size: only for resources.
Pixels decodePixels(std::span<const std::byte> bytes, bool ownDrawing = false);

// In texels, from the first 24 bytes of a PNG; nothing when they aren't those, or the picture is
// too large to be meant.
std::optional<Size> pngSize(std::span<const std::byte> start);

// True when no texel is transparent.
bool isOpaque(const Pixels& pixels);

// The outline of a white picture: its shape moved by `reach` texels into so many of eight
// directions, the corners first. It is `reach` texels larger on each side.
Pixels outlineOf(const Pixels& shape, int reach, int directions);

// The picture without the transparent rows above and below it, but for one on each side, which
// keeps a scaled edge soft. Sets `rowsAbove` to the number of rows cut off at the top.
Pixels withoutEmptyRows(const Pixels& pixels, int& rowsAbove);

// The texels row by row, with every edge repeated once so that neighbours on a page don't shine in.
std::vector<std::uint32_t> withBorder(const Pixels& pixels);

}  // namespace engine
