#pragma once

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <cstdint>
#include <utility>
#include <vector>

#include "engine/Canvas.h"
#include "engine/Director.h"
#include "engine/Display.h"

inline constexpr double kFrame = 1000.0 / engine::kStepsPerSecond;  // milliseconds

// A frame of the game's usual size, off any screen.
class Offscreen
{
public:
    Offscreen()
    {
        SDL_VideoInit("offscreen");
        window = SDL_CreateWindow("bench", 0, 0, 640, 960, 0);
        engine::display().setFrameSize({640, 960});
    }
    ~Offscreen()
    {
        SDL_DestroyWindow(window);
        SDL_VideoQuit();
    }

    // Waits until the frame is really drawn: reading a pixel forces that.
    void finish() const
    {
        const SDL_Rect point{0, 0, 1, 1};
        std::uint32_t color = 0;
        SDL_RenderReadPixels(SDL_GetRenderer(window), &point, 0, &color, sizeof color);
    }

    SDL_Window* window;
};

// Such a frame with the game's canvas on it.
class Screen : public Offscreen
{
public:
    void draw()
    {
        engine::director().draw(canvas);
        finish();
    }

    engine::Canvas canvas{window};
};

// An empty scene, already running.
inline engine::Ref<engine::Node> startScene()
{
    const engine::Ref<engine::Node> scene = engine::make<engine::Layer>();
    engine::director().replace(scene);
    engine::director().step();
    return scene;
}

// The median time of one call, in milliseconds.
template <class Act>
double milliseconds(int times, Act act)
{
    std::vector<double> all;
    for (int i = 0; i < times; ++i) {
        const auto start = std::chrono::steady_clock::now();
        act();
        const std::chrono::duration<double, std::milli> time =
            std::chrono::steady_clock::now() - start;
        all.push_back(time.count());
    }
    std::nth_element(all.begin(), all.begin() + times / 2, all.end());
    return all[times / 2];
}

// The best times of two measurements that take turns, so that the machine's other load affects
// both.
template <class First, class Second>
std::pair<double, double> bestInTurns(First first, Second second)
{
    constexpr int kTurns = 5;
    std::pair<double, double> best{first(), second()};
    for (int turn = 1; turn < kTurns; ++turn) {
        best = {std::min(best.first, first()), std::min(best.second, second())};
    }
    return best;
}
