#pragma once

#include <optional>
#include <vector>

#include "engine/Node.h"
#include "engine/Texture.h"

struct SDL_Renderer;
struct SDL_Window;

namespace engine {

// Draws quads in window points, gathered into as few geometry calls as the order allows.
class Canvas
{
public:
    // What the last frame cost.
    struct Costs
    {
        int drawCalls = 0;
        std::size_t textureBytes = 0;
    };

    // Draws into an existing window, which must outlive it.
    explicit Canvas(SDL_Window* window);
    ~Canvas();
    Canvas(const Canvas&) = delete;
    Canvas& operator=(const Canvas&) = delete;

    void begin();
    void end();  // the frame appears

    // A part of a picture, in points from its upper left corner, stretched over an area of the
    // node. A part that is larger than the picture repeats its edge.
    void picture(const Texture& texture, Rect part, Rect area, const Paint& paint,
                 bool additive = false);
    void fill(Rect area, const Paint& paint);

    // Limits drawing to a box of the window, and answers the limit that was there before.
    std::optional<Rect> clip(std::optional<Rect> box);

    // The frame as it was last drawn, written as a PNG.
    bool save(const char* path);

    const Costs& costs() const { return _costs; }

private:
    Costs _costs;
};

}  // namespace engine
