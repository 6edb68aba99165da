#pragma once

#include <optional>
#include <vector>

#include "engine/Node.h"
#include "engine/Texture.h"

struct SDL_Renderer;
struct SDL_Vertex;
struct SDL_Window;

namespace engine {

// Draws quads in window points, gathered into as few geometry calls as the order allows.
class Canvas
{
public:
    // The costs of the last frame.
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
    void end();  // shows the frame

    // A part of a picture, in points from its upper left corner, stretched over an area of the
    // node. A part that is larger than the picture repeats its edge.
    void picture(const Texture& texture, Rect part, Rect area, const Paint& paint,
                 bool additive = false);
    void fill(Rect area, const Paint& paint);

    // Limits drawing to a box of the window, and returns the previous limit. Nothing
    // is ever drawn on the borders beside the window's design area.
    std::optional<Rect> clip(std::optional<Rect> box);

    // The frame as it was last drawn, written as a PNG.
    bool save(const char* path);
    // For frames that nobody sees: the graphics card draws only the one that is saved.
    void drawOnlyForSaving() { _drawsOnlyForSaving = true; }

    const Costs& costs() const { return _costs; }

private:
    // How a picture is combined with the pixels behind it.
    enum class Blend { Covers, Mixes, Adds };
    // Quads that go to the card in one call.
    struct Batch
    {
        std::shared_ptr<Page> page;
        Blend blend;
        Box clip;
        std::size_t end;  // how many corners there are up to here
    };

    void quad(const Spot& spot, Rect texels, Rect area, const Paint& paint, bool additive);
    void submit();
    Box pixelBox(Rect box) const;

    SDL_Renderer* _renderer;
    Pages _pages;
    Ref<Texture> _white;
    Transform _toFrame;
    std::optional<Rect> _clip;
    Box _clipPixels;
    std::vector<SDL_Vertex> _corners;
    std::vector<int> _indices;
    std::vector<Batch> _batches;
    Costs _costs;
    bool _drawsOnlyForSaving = false;
};

}  // namespace engine
