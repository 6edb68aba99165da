#include "engine/Pixels.h"

#include <SDL_image.h>
#include <png.h>

#include <algorithm>
#include <array>
#include <cstdint>
#include <functional>
#include <numeric>
#include <string_view>
#include <vector>

namespace engine {

const std::uint32_t kTexelFormat = SDL_PIXELFORMAT_ABGR8888;

namespace {

// Far more than a picture of the game has. A small file may claim thousands of times as many, and
// each takes four bytes once it is decoded.
constexpr float kMostTexels = 4096 * 4096;

Pixels owned(SDL_Surface* surface)
{
    return surface ? Pixels(surface, SDL_FreeSurface) : nullptr;
}

Pixels blankPixels(int width, int height)
{
    return owned(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, kTexelFormat));
}

std::uint32_t* row(const Pixels& pixels, int y)
{
    return reinterpret_cast<std::uint32_t*>(static_cast<std::byte*>(pixels->pixels) +
                                            static_cast<std::ptrdiff_t>(y) * pixels->pitch);
}

std::uint32_t alpha(std::uint32_t texel)
{
    return texel >> 24;
}

// The mean colour of the visible texels around a place that has some.
std::uint32_t colorAround(const Pixels& pixels, int x, int y)
{
    std::array<std::uint32_t, 3> sums{};
    std::uint32_t count = 0;
    for (int j = std::max(0, y - 1); j <= std::min(pixels->h - 1, y + 1); ++j) {
        const std::uint32_t* texels = row(pixels, j);
        for (int i = std::max(0, x - 1); i <= std::min(pixels->w - 1, x + 1); ++i) {
            if (alpha(texels[i]) == 0) continue;
            ++count;
            for (int channel = 0; channel < 3; ++channel) {
                sums[channel] += texels[i] >> (8 * channel) & 0xff;
            }
        }
    }
    return sums[2] / count << 16 | sums[1] / count << 8 | sums[0] / count;
}

// Scaled pictures mix neighbouring texels. The colour of transparent ones, often black, would
// show there as a dark fringe.
void spreadColors(const Pixels& pixels)
{
    // Most transparent texels have no visible neighbour. A summary of three rows for each column
    // finds them quickly.
    std::vector<std::uint32_t> columns(static_cast<std::size_t>(pixels->w) + 2);
    for (int y = 0; y < pixels->h; ++y) {
        std::uint32_t* texels = row(pixels, y);
        const std::uint32_t* above = row(pixels, std::max(0, y - 1));
        const std::uint32_t* below = row(pixels, std::min(pixels->h - 1, y + 1));
        for (int x = 0; x < pixels->w; ++x) {
            columns[x + 1] = above[x] | texels[x] | below[x];
        }
        for (int x = 0; x < pixels->w; ++x) {
            if (alpha(texels[x]) > 0) continue;
            if (alpha(columns[x] | columns[x + 1] | columns[x + 2]) == 0) continue;
            texels[x] = colorAround(pixels, x, y);
        }
    }
}

// A number in the order of PNG and JPEG files, the highest byte first.
std::uint32_t number(std::span<const std::byte> digits)
{
    std::uint32_t value = 0;
    for (const std::byte digit : digits) {
        value = value << 8 | std::to_integer<std::uint32_t>(digit);
    }
    return value;
}

std::string_view textOf(std::span<const std::byte> bytes)
{
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

// Returns nothing for a picture that is too large.
std::optional<Size> sizeOf(std::uint32_t width, std::uint32_t height)
{
    const Size size{static_cast<float>(width), static_cast<float>(height)};
    return size.width * size.height > kMostTexels ? std::nullopt : std::optional(size);
}

// A JPEG is a row of segments: 0xff, the kind, the length and the content. One of the kinds 0xc0 to
// 0xcf, but for three, holds the size.
std::optional<Size> jpegSize(std::span<const std::byte> bytes)
{
    constexpr std::string_view kBegin = "\xff\xd8";
    constexpr std::string_view kOthers = "\xc4\xc8\xcc";
    const std::string_view text = textOf(bytes);
    if (!text.starts_with(kBegin)) return std::nullopt;
    for (std::size_t at = kBegin.size(); at + 9 <= text.size() && text[at] == '\xff';) {
        const char kind = text[at + 1];
        if (kind >= '\xc0' && kind <= '\xcf' && kOthers.find(kind) == kOthers.npos)
            return sizeOf(number(bytes.subspan(at + 7, 2)), number(bytes.subspan(at + 5, 2)));
        const bool isFiller = kind == '\xff';
        at += isFiller ? 1 : 2 + number(bytes.subspan(at + 2, 2));
    }
    return std::nullopt;
}

// The decoder goes over the whole picture for each scan of a JPEG, so that a small file may keep it
// busy for minutes.
bool hasManyScans(std::span<const std::byte> jpeg)
{
    constexpr std::string_view kScan = "\xff\xda";
    constexpr int kMostScans = 30;  // a progressive JPEG has about ten
    const std::string_view text = textOf(jpeg);
    int scans = 0;
    for (auto at = text.find(kScan); at != text.npos; at = text.find(kScan, at + 1)) {
        ++scans;
    }
    return scans > kMostScans;
}

// A PNG is a row of parts: the content's length, the kind, the content and a checksum. The decoder
// gets only those that make the picture: a gamma value would change the colours, and packed texts
// may keep it busy for minutes. A part that is longer than the rest of the file ends them.
std::vector<std::byte> pictureParts(std::span<const std::byte> png)
{
    constexpr std::string_view kKinds = "IHDR PLTE tRNS IDAT";
    constexpr std::string_view kEnd("\0\0\0\0IEND\xae\x42\x60\x82", 12);
    constexpr std::size_t kSignature = 8;
    constexpr std::size_t kFrame = 12;  // a part without its content
    std::vector<std::byte> parts(png.begin(), png.begin() + kSignature);
    for (png = png.subspan(kSignature); png.size() >= kFrame;) {
        const std::size_t length = number(png.first(4));
        if (length > png.size() - kFrame) break;
        const auto part = png.first(kFrame + length);
        if (kKinds.find(textOf(part.subspan(4, 4))) != kKinds.npos)
            parts.insert(parts.end(), part.begin(), part.end());
        png = png.subspan(part.size());
    }
    const auto end = std::as_bytes(std::span(kEnd));
    parts.insert(parts.end(), end.begin(), end.end());
    return parts;
}

// libpng's simple reader mixes up the texels of such a PNG, and older versions write beyond them.
bool isDeepAndInterlaced(std::span<const std::byte> png)
{
    constexpr std::size_t kDepth = 24;
    constexpr std::size_t kInterlacing = 28;
    return png.size() > kInterlacing && png[kDepth] == std::byte{16} &&
           png[kInterlacing] != std::byte{0};
}

// Null for a PNG with a fault, such as one that breaks off.
Pixels decodePng(std::span<const std::byte> file)
{
    const std::vector<std::byte> bytes = pictureParts(file);
    png_image png{.version = PNG_IMAGE_VERSION};
    if (!png_image_begin_read_from_memory(&png, bytes.data(), bytes.size())) return nullptr;
    png.format = PNG_FORMAT_RGBA;
    png.flags |= PNG_IMAGE_FLAG_16BIT_sRGB;
    const Pixels pixels = blankPixels(static_cast<int>(png.width), static_cast<int>(png.height));
    const bool isRead =
        pixels && png_image_finish_read(&png, nullptr, pixels->pixels, pixels->pitch, nullptr);
    png_image_free(&png);
    return isRead ? pixels : nullptr;
}

// From a JPEG, an SVG or the parts of a PNG.
Pixels decodeOther(std::span<const std::byte> bytes)
{
    SDL_RWops* file = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    const Pixels pixels = file ? owned(IMG_Load_RW(file, 1)) : nullptr;
    if (!pixels || pixels->format->format == kTexelFormat) return pixels;
    return owned(SDL_ConvertSurfaceFormat(pixels.get(), kTexelFormat, 0));
}

}  // namespace

Pixels makePixels(int width, int height)
{
    const Pixels pixels = blankPixels(width, height);
    if (pixels) SDL_FillRect(pixels.get(), nullptr, 0x00ffffff);
    return pixels;
}

Pixels decodePixels(std::span<const std::byte> bytes, bool ownDrawing)
{
    const bool isDrawing = ownDrawing && !bytes.empty() && bytes[0] == std::byte{'<'};
    const bool isPng = pngSize(bytes).has_value();
    const bool isJpeg = jpegSize(bytes) && !hasManyScans(bytes);
    if (!isDrawing && !isPng && !isJpeg) return nullptr;
    const Pixels pixels = !isPng                       ? decodeOther(bytes)
                          : isDeepAndInterlaced(bytes) ? decodeOther(pictureParts(bytes))
                                                       : decodePng(bytes);
    if (pixels) spreadColors(pixels);
    return pixels;
}

std::optional<Size> pngSize(std::span<const std::byte> start)
{
    constexpr std::string_view kBegin("\x89PNG\r\n\x1a\n\0\0\0\rIHDR", 16);
    if (start.size() < 24 || !textOf(start).starts_with(kBegin)) return std::nullopt;
    return sizeOf(number(start.subspan(16, 4)), number(start.subspan(20, 4)));
}

bool isOpaque(const Pixels& pixels)
{
    for (int y = 0; y < pixels->h; ++y) {
        const auto covers = [](std::uint32_t texel) { return alpha(texel) == 255; };
        if (!std::all_of(row(pixels, y), row(pixels, y) + pixels->w, covers)) return false;
    }
    return true;
}

Pixels outlineOf(const Pixels& shape, int reach, int directions)
{
    constexpr SDL_Point kWays[] = {{2, 0}, {2, 2}, {0, 0}, {0, 2}, {1, 0}, {2, 1}, {1, 2}, {0, 1}};
    if (!shape) return nullptr;
    const int width = shape->w;
    Pixels outline = blankPixels(width + 2 * reach, shape->h + 2 * reach);
    if (!outline) return nullptr;
    // How much shines through, from 0 to 255. In 16 bits the compiler does eight texels at once.
    std::vector<std::uint16_t> gaps(static_cast<std::size_t>(outline->w * outline->h), 255);
    std::vector<std::uint16_t> passes(static_cast<std::size_t>(width));  // of a row, from 1 to 256
    for (int y = 0; y < shape->h; ++y) {
        std::transform(row(shape, y), row(shape, y) + width, passes.begin(),
                       [](std::uint32_t texel) { return 256 - alpha(texel); });
        for (const SDL_Point way : std::span(kWays).first(std::min<std::size_t>(directions, 8))) {
            std::uint16_t* const to = &gaps[(y + way.y * reach) * outline->w + way.x * reach];
            for (int x = 0; x < width; ++x) {
                to[x] = static_cast<std::uint16_t>(to[x] * passes[x]) >> 8;
            }
        }
    }
    for (int y = 0; y < outline->h; ++y) {
        const std::uint16_t* const from = &gaps[y * outline->w];
        std::transform(from, from + outline->w, row(outline, y),
                       [](std::uint32_t gap) { return (255 - gap) << 24 | 0xffffff; });
    }
    return outline;
}

Pixels withoutEmptyRows(const Pixels& pixels, int& rowsAbove)
{
    const auto isEmpty = [&pixels](int y) {
        return alpha(std::reduce(row(pixels, y), row(pixels, y) + pixels->w, 0u, std::bit_or())) ==
               0;
    };
    int top = 0;
    int end = pixels->h;
    while (top + 1 < end && isEmpty(top) && isEmpty(top + 1)) {
        ++top;
    }
    while (end - 1 > top && isEmpty(end - 1) && isEmpty(end - 2)) {
        --end;
    }
    rowsAbove = top;
    SDL_Surface* const rest = SDL_CreateRGBSurfaceWithFormatFrom(
        row(pixels, top), pixels->w, end - top, 32, pixels->pitch, kTexelFormat);
    return rest ? Pixels(rest, [pixels](SDL_Surface* view) { SDL_FreeSurface(view); }) : nullptr;
}

std::vector<std::uint32_t> withBorder(const Pixels& pixels)
{
    const int width = pixels->w;
    const int height = pixels->h;
    std::vector<std::uint32_t> framed;
    framed.reserve(static_cast<std::size_t>(width + 2) * (height + 2));
    for (int y = -1; y <= height; ++y) {
        const std::uint32_t* from = row(pixels, std::clamp(y, 0, height - 1));
        framed.push_back(from[0]);
        framed.insert(framed.end(), from, from + width);
        framed.push_back(from[width - 1]);
    }
    return framed;
}

}  // namespace engine
