#include "engine/Canvas.h"

#include <SDL.h>
#include <SDL_image.h>
#include <malloc.h>
#include <sys/mman.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <memory>

#include "engine/Display.h"
#include "engine/Log.h"
#include "engine/ReadAhead.h"

namespace engine {

namespace {

// Texels that rounding may add or take.
constexpr float kRounding = 0.01f;

// A piece of one side of a picture: its texels, and which part of the area it covers.
struct Span
{
    float texel;
    float texels;
    float place;
    float share;
};

// Cuts a side where it leaves the picture. Outside, half of the last texel and half of its
// repetition on the page stand for all that would follow.
std::array<Span, 3> cut(float from, float length, float limit)
{
    const float start = std::clamp(-from / length, 0.0f, 1.0f);
    const float end = std::clamp((limit - from) / length, start, 1.0f);
    const float first = std::clamp(from, 0.0f, limit);
    const float last = std::clamp(from + length, 0.0f, limit);
    return {Span{-0.5f, 1, 0, start}, Span{first, last - first, start, end - start},
            Span{limit - 0.5f, 1, end, 1 - end}};
}

bool isWithin(float from, float length, int limit)
{
    return from >= -kRounding && from + length <= static_cast<float>(limit) + kRounding;
}

Pixels whiteDot()
{
    Pixels dot = makePixels(1, 1);
    SDL_FillRect(dot.get(), nullptr, 0xffffffff);
    return dot;
}

// A graphics driver allocates and frees some megabytes in every frame, and more for a large
// picture. Page faults on that memory would double the cost of drawing. Therefore the C library is
// told to keep what is freed, and gets a stock of touched memory before the first frame.
void keepMemoryInStock()
{
#ifdef __GLIBC__
    constexpr std::size_t kMegabyte = 1 << 20;
    constexpr std::size_t kHugePage = 2 * kMegabyte;
    constexpr std::size_t kBlock = 28 * kMegabyte;  // larger ones would be mapped
    mallopt(M_MMAP_THRESHOLD, 32 * kMegabyte);
    mallopt(M_TRIM_THRESHOLD, 128 * kMegabyte);
    std::vector<std::unique_ptr<void, decltype(&std::free)>> stock;
    for (int i = 0; i < 3; ++i) {
        void* const block = std::aligned_alloc(kHugePage, kBlock);
        if (!block) return;
        stock.emplace_back(block, std::free);
        madvise(block, kBlock, MADV_HUGEPAGE);  // touched much faster than small pages
        std::memset(block, 0, kBlock);
    }
#endif
}

SDL_Renderer* createRenderer(SDL_Window* window)
{
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, 0);
    if (!renderer) warn("Nothing can be drawn: %s", SDL_GetError());
    return renderer;
}

}  // namespace

Canvas::Canvas(SDL_Window* window)
    : _renderer(createRenderer(window)),
      _pages(_renderer),
      _white(make<Texture>("", whiteDot(), 1.0f, whiteDot))
{
    // Makes the first shared page now: clearing it takes longer than a frame.
    if (_renderer) _white->spot(_pages);
    keepMemoryInStock();
    allowReadAhead();
}

Canvas::~Canvas()
{
    _pages.lose();
    if (_renderer) SDL_DestroyRenderer(_renderer);
}

void Canvas::begin()
{
    _batches.clear();
    _corners.clear();
    _pages.freeEmpty();
    _toFrame = display().toFrame();
    clip(std::nullopt);
}

void Canvas::end()
{
    Texture::loadAhead(takeWaiting());
    _costs = {static_cast<int>(_batches.size()), _pages.bytes()};
    if (!_renderer || _drawsOnlyForSaving) return;
    submit();
    SDL_RenderPresent(_renderer);
}

void Canvas::picture(const Texture& texture, Rect part, Rect area, const Paint& paint,
                     bool additive)
{
    if (!_renderer || paint.opacity == 0) return;
    const bool isLoaded = texture._spot.isOnCard() || texture._pixels;
    if (!isLoaded && canWait(texture.name(), paint.place.box(area))) return;
    const Spot& spot = texture.spot(_pages);
    if (!spot.isOnCard()) return;

    const float scale = texture.texelsPerPoint();
    const Rect texels{part.x * scale, part.y * scale, std::max(part.width * scale, kRounding),
                      std::max(part.height * scale, kRounding)};
    const Box all = spot.picture();
    if (isWithin(texels.x, texels.width, all.width) &&
        isWithin(texels.y, texels.height, all.height)) {
        quad(spot, texels, area, paint, additive);
        return;
    }
    const auto columns = cut(texels.x, texels.width, static_cast<float>(all.width));
    const auto rows = cut(texels.y, texels.height, static_cast<float>(all.height));
    for (const Span& row : rows) {
        for (const Span& column : columns) {
            if (row.share <= 0 || column.share <= 0) continue;
            quad(spot, {column.texel, row.texel, column.texels, row.texels},
                 {area.x + area.width * column.place,
                  area.y + area.height * (1 - row.place - row.share), area.width * column.share,
                  area.height * row.share},
                 paint, additive);
        }
    }
}

void Canvas::fill(Rect area, const Paint& paint)
{
    picture(*_white, {0, 0, 1, 1}, area, paint);
}

void Canvas::quad(const Spot& spot, Rect texels, Rect area, const Paint& paint, bool additive)
{
    const std::shared_ptr<Page>& page = spot.page();
    const bool covers = page->isOpaque() && paint.opacity == 255;
    const Blend blend = additive ? Blend::Adds : covers ? Blend::Covers : Blend::Mixes;
    if (_batches.empty() || _batches.back().page != page || _batches.back().blend != blend ||
        _batches.back().clip != _clipPixels) {
        _batches.push_back({page, blend, _clipPixels, 0});
    }

    const auto pageWidth = static_cast<float>(page->width());
    const auto pageHeight = static_cast<float>(page->height());
    const float left = (static_cast<float>(spot.picture().x) + texels.x) / pageWidth;
    const float top = (static_cast<float>(spot.picture().y) + texels.y) / pageHeight;
    const float right = left + texels.width / pageWidth;
    const float bottom = top + texels.height / pageHeight;

    const Transform place = _toFrame * paint.place;
    const SDL_Color color{paint.color.r, paint.color.g, paint.color.b, paint.opacity};
    const auto corner = [&](float x, float y, float u, float v) {
        const Vec point = place({x, y});
        return SDL_Vertex{{point.x, point.y}, color, {u, v}};
    };
    _corners.insert(_corners.end(), {corner(area.x, area.y + area.height, left, top),
                                     corner(area.x + area.width, area.y + area.height, right, top),
                                     corner(area.x + area.width, area.y, right, bottom),
                                     corner(area.x, area.y, left, bottom)});
    _batches.back().end = _corners.size();
}

// Everything drawn since begin() goes to the card. The frame can be submitted again.
void Canvas::submit()
{
    for (std::size_t quad = _indices.size() / 6; quad < _corners.size() / 4; ++quad) {
        for (const int corner : {0, 1, 2, 0, 2, 3}) {
            _indices.push_back(static_cast<int>(4 * quad) + corner);
        }
    }

    SDL_SetRenderDrawColor(_renderer, 0, 0, 0, 255);
    SDL_RenderClear(_renderer);
    std::size_t begin = 0;
    for (const Batch& batch : _batches) {
        const auto count = static_cast<int>(batch.end - begin);
        const SDL_Vertex* first = &_corners[begin];
        begin = batch.end;
        SDL_Texture* texture = batch.page->texture();
        if (!texture) continue;
        const SDL_Rect box{batch.clip.x, batch.clip.y, batch.clip.width, batch.clip.height};
        if (box.w <= 0 || box.h <= 0) continue;
        SDL_RenderSetClipRect(_renderer, &box);
        constexpr SDL_BlendMode kModes[] = {SDL_BLENDMODE_NONE, SDL_BLENDMODE_BLEND,
                                            SDL_BLENDMODE_ADD};
        SDL_SetTextureBlendMode(texture, kModes[static_cast<int>(batch.blend)]);
        SDL_RenderGeometry(_renderer, texture, first, count, _indices.data(), count / 4 * 6);
    }
    SDL_RenderSetClipRect(_renderer, nullptr);
}

std::optional<Rect> Canvas::clip(std::optional<Rect> box)
{
    const Size window = display().windowSize();
    const Rect all{0, 0, window.width, window.height};
    _clipPixels = pixelBox(all);
    if (box) {
        const Box inner = pixelBox(*box);
        const int right = std::min(_clipPixels.x + _clipPixels.width, inner.x + inner.width);
        const int bottom = std::min(_clipPixels.y + _clipPixels.height, inner.y + inner.height);
        _clipPixels.x = std::max(_clipPixels.x, inner.x);
        _clipPixels.y = std::max(_clipPixels.y, inner.y);
        _clipPixels.width = right - _clipPixels.x;
        _clipPixels.height = bottom - _clipPixels.y;
    }
    return std::exchange(_clip, box);
}

Box Canvas::pixelBox(Rect box) const
{
    const Rect frame = _toFrame.box(box);
    const int left = static_cast<int>(std::lround(frame.x));
    const int top = static_cast<int>(std::lround(frame.y));
    return {left, top, static_cast<int>(std::lround(frame.x + frame.width)) - left,
            static_cast<int>(std::lround(frame.y + frame.height)) - top};
}

bool Canvas::save(const char* path)
{
    if (!_renderer) return false;
    int width = 0;
    int height = 0;
    SDL_GetRendererOutputSize(_renderer, &width, &height);
    const Pixels pixels = makePixels(width, height);
    // Once shown, a frame may be gone from the card.
    submit();
    return pixels &&
           SDL_RenderReadPixels(_renderer, nullptr, kTexelFormat, pixels->pixels, pixels->pitch) ==
               0 &&
           IMG_SavePNG(pixels.get(), path) == 0;
}

}  // namespace engine
