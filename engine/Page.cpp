#include "engine/Page.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <cstddef>
#include <utility>

#include "engine/Log.h"

namespace engine {

namespace {

// Pages that small pictures share, in texels. Every phone can hold them.
constexpr int kPageSide = 2048;
// The first shared page is made while the game starts. Further ones are made in the middle of play,
// where clearing a whole square would cost more than a frame: they are only this high.
constexpr int kFurtherPageHeight = 512;
// A picture that takes more than this part of a page gets a page of its own.
constexpr int kLargestShare = 16;
// Shelves grow in such steps, so that texts of similar size reuse each other's space.
constexpr int kShelfStep = 8;

int furtherPageHeight(int pictureHeight)
{
    return pictureHeight <= kFurtherPageHeight ? kFurtherPageHeight : kPageSide;
}

}  // namespace

// --- Shelves

std::optional<Box> Shelves::take(int width, int height)
{
    const int rounded = (height + kShelfStep - 1) / kShelfStep * kShelfStep;
    Shelf* shelf = findShelf(width, height, rounded + rounded / 4);
    if (!shelf && width <= _width) shelf = openShelf(rounded);
    if (!shelf) shelf = findShelf(width, height, kPageSide);
    if (!shelf) return std::nullopt;

    const auto gap = std::find_if(shelf->gaps.begin(), shelf->gaps.end(),
                                  [width](const Gap& gap) { return gap.width >= width; });
    const Box box{gap->x, shelf->y, width, height};
    gap->x += width;
    gap->width -= width;
    if (gap->width == 0) shelf->gaps.erase(gap);
    return box;
}

// The lowest shelf that has room.
Shelves::Shelf* Shelves::findShelf(int width, int lowest, int highest)
{
    Shelf* best = nullptr;
    for (Shelf& shelf : _shelves) {
        if (shelf.height < lowest || shelf.height > highest) continue;
        if (best && shelf.height >= best->height) continue;
        const bool fits = std::any_of(shelf.gaps.begin(), shelf.gaps.end(),
                                      [width](const Gap& gap) { return gap.width >= width; });
        if (fits) best = &shelf;
    }
    return best;
}

// Cuts a shelf from unused space.
Shelves::Shelf* Shelves::openShelf(int height)
{
    const auto unused = std::find_if(_shelves.begin(), _shelves.end(), [&](const Shelf& shelf) {
        return isEmpty(shelf) && shelf.height >= height;
    });
    if (unused == _shelves.end()) return nullptr;
    const Shelf rest{unused->y + height, unused->height - height, unused->gaps};
    unused->height = height;
    const auto index = unused - _shelves.begin();
    if (rest.height > 0) _shelves.insert(unused + 1, rest);
    return &_shelves[index];
}

void Shelves::giveBack(const Box& box)
{
    const auto shelf = std::find_if(_shelves.begin(), _shelves.end(),
                                    [&box](const Shelf& shelf) { return shelf.y == box.y; });
    auto& gaps = shelf->gaps;
    auto gap =
        std::find_if(gaps.begin(), gaps.end(), [&box](const Gap& gap) { return gap.x > box.x; });
    gap = gaps.insert(gap, {box.x, box.width});
    if (gap + 1 != gaps.end() && gap->x + gap->width == gap[1].x) {
        gap->width += gap[1].width;
        gaps.erase(gap + 1);
    }
    if (gap != gaps.begin() && gap[-1].x + gap[-1].width == gap->x) {
        gap[-1].width += gap->width;
        gaps.erase(gap);
    }
    if (isEmpty(*shelf)) closeShelf(shelf - _shelves.begin());
}

// An unused shelf joins the unused ones beside it.
void Shelves::closeShelf(std::size_t index)
{
    const auto joinNext = [this](std::size_t at) {
        _shelves[at].height += _shelves[at + 1].height;
        _shelves.erase(_shelves.begin() + static_cast<std::ptrdiff_t>(at) + 1);
    };
    if (index + 1 < _shelves.size() && isEmpty(_shelves[index + 1])) joinNext(index);
    if (index > 0 && isEmpty(_shelves[index - 1])) joinNext(index - 1);
}

// --- Page

Page::Page(SDL_Renderer* renderer, int width, int height)
    : _texture(SDL_CreateTexture(renderer, kTexelFormat, SDL_TEXTUREACCESS_STATIC, width, height)),
      _width(width),
      _height(height),
      _space(width, height)
{
    if (_texture) {
        SDL_SetTextureScaleMode(_texture, SDL_ScaleModeLinear);
    } else {
        warn("No texture of %d x %d: %s", width, height, SDL_GetError());
    }
}

void Page::lose()
{
    if (_texture) SDL_DestroyTexture(_texture);
    _texture = nullptr;
}

void Page::write(const Box& box, const Pixels& pixels)
{
    const SDL_Rect place{box.x, box.y, box.width, box.height};
    SDL_UpdateTexture(_texture, &place, withBorder(pixels).data(), box.width * 4);
}

void Page::fill(const Pixels& pixels)
{
    struct Span
    {
        int place;
        int size;
        int from;  // in the picture
    };
    const auto withEdges = [](int size) {
        return std::array<Span, 3>{{{0, 1, 0}, {1, size, 0}, {size + 1, 1, size - 1}}};
    };
    for (const Span& row : withEdges(pixels->h)) {
        for (const Span& column : withEdges(pixels->w)) {
            const SDL_Rect place{column.place, row.place, column.size, row.size};
            const auto* const from = static_cast<const std::byte*>(pixels->pixels) +
                                     row.from * pixels->pitch + column.from * 4;
            SDL_UpdateTexture(_texture, &place, from, pixels->pitch);
        }
    }
    _isOpaque = engine::isOpaque(pixels);
}

// --- Pages

Spot Pages::place(const Pixels& pixels)
{
    // Every edge is repeated once, so that neighbours don't shine in.
    const int width = pixels->w + 2;
    const int height = pixels->h + 2;
    const bool shares = width <= kPageSide && height <= kPageSide &&
                        width * height <= kPageSide * kPageSide / kLargestShare;
    std::shared_ptr<Page> page;
    std::optional<Box> taken;
    for (std::size_t i = 0; shares && !taken && i < _pages.size(); ++i) {
        page = _pages[i];
        taken = page->space().take(width, height);
    }
    if (!taken) {
        const bool isFirst = std::ranges::none_of(_pages, [](const auto& known) {
            return known->bytes() >= std::size_t{kPageSide} * kPageSide * 4;
        });
        const int sharedHeight = isFirst ? kPageSide : furtherPageHeight(height);
        page = shares ? std::make_shared<Page>(_renderer, kPageSide, sharedHeight)
                      : std::make_shared<Page>(_renderer, width, height);
        if (!page->texture()) return {};
        _pages.push_back(page);
        taken = page->space().take(width, height);
    }
    if (shares) {
        page->write(*taken, pixels);
    } else {
        page->fill(pixels);
    }
    return {page, *taken};
}

void Pages::freeEmpty()
{
    // One empty shared page stays: the next screen would only have to make it again.
    bool keepsOne = true;
    std::erase_if(_pages, [&keepsOne](const auto& page) {
        if (!page->space().isEmpty()) return false;
        return page->width() != kPageSide || !std::exchange(keepsOne, false);
    });
}

void Pages::lose()
{
    for (const auto& page : _pages) {
        page->lose();
    }
    _pages.clear();
}

std::size_t Pages::bytes() const
{
    std::size_t sum = 0;
    for (const auto& page : _pages) {
        sum += page->bytes();
    }
    return sum;
}

}  // namespace engine
