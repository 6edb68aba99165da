#pragma once

#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "engine/Pixels.h"

struct SDL_Renderer;
struct SDL_Texture;

namespace engine {

// A box of texels.
struct Box
{
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;

    bool operator==(const Box&) const = default;
};

// The free space of a page, in shelves of pictures of similar height. A box that is given
// back can be taken again.
class Shelves
{
public:
    Shelves(int width, int height) : _width(width), _shelves{{0, height, {{0, width}}}} {}

    std::optional<Box> take(int width, int height);
    void giveBack(const Box& box);
    bool isEmpty() const { return _shelves.size() == 1 && isEmpty(_shelves[0]); }

private:
    struct Gap
    {
        int x;
        int width;
    };
    struct Shelf
    {
        int y;
        int height;
        std::vector<Gap> gaps;  // from left to right, never touching
    };

    bool isEmpty(const Shelf& shelf) const
    {
        return shelf.gaps.size() == 1 && shelf.gaps[0].width == _width;
    }
    Shelf* findShelf(int width, int lowest, int highest);
    Shelf* openShelf(int height);
    void closeShelf(std::size_t index);

    int _width;
    std::vector<Shelf> _shelves;  // from top to bottom, without space between them
};

// One texture of the graphics card, with room for many small pictures or for a large one.
class Page
{
public:
    Page(SDL_Renderer* renderer, int width, int height);
    ~Page() { lose(); }
    Page(const Page&) = delete;
    Page& operator=(const Page&) = delete;

    // Null once the graphics card has lost the texture.
    SDL_Texture* texture() const { return _texture; }
    void lose();

    int width() const { return _width; }
    int height() const { return _height; }
    std::size_t bytes() const { return std::size_t{4} * _width * _height; }

    Shelves& space() { return _space; }
    // Writes a picture and its repeated edge into the box.
    void write(const Box& box, const Pixels& pixels);
    // Fills the page with a single picture. Its edge is repeated without a copy, which takes long
    // for a large one.
    void fill(const Pixels& pixels);
    // True when the picture has no transparent texels, which makes drawing cheaper.
    bool isOpaque() const { return _isOpaque; }

private:
    SDL_Texture* _texture;
    int _width;
    int _height;
    Shelves _space;
    bool _isOpaque = false;
};

// A picture's place on a page, with the repeated edge around it. The destructor frees it.
class Spot
{
public:
    Spot() = default;
    Spot(std::shared_ptr<Page> page, const Box& taken) : _page(std::move(page)), _taken(taken) {}
    Spot(Spot&&) = default;
    Spot& operator=(Spot&& other) noexcept
    {
        std::swap(_page, other._page);
        std::swap(_taken, other._taken);
        return *this;
    }
    ~Spot()
    {
        if (_page) _page->space().giveBack(_taken);
    }

    bool isOnCard() const { return _page && _page->texture(); }
    const std::shared_ptr<Page>& page() const { return _page; }
    Box picture() const
    {
        return {_taken.x + 1, _taken.y + 1, _taken.width - 2, _taken.height - 2};
    }

private:
    std::shared_ptr<Page> _page;
    Box _taken;
};

// All pages of a canvas.
class Pages
{
public:
    explicit Pages(SDL_Renderer* renderer) : _renderer(renderer) {}
    ~Pages() { lose(); }

    Spot place(const Pixels& pixels);
    // Frees the pages on which nothing is left, but for one shared page.
    void freeEmpty();
    // Marks the textures as lost: their pictures must be uploaded again.
    void lose();
    std::size_t bytes() const;

private:
    SDL_Renderer* _renderer;
    std::vector<std::shared_ptr<Page>> _pages;
};

}  // namespace engine
