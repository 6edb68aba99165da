#pragma once

#include <SDL.h>

#include <cstdio>
#include <filesystem>
#include <string>

#include "engine/Canvas.h"
#include "engine/Files.h"
#include "tests/engine/Stage.h"

// A stage whose frames can be looked at, off any screen: two pixels for each of its 100 x 100
// points.
class Screen : public Stage
{
protected:
    static constexpr int kPixels = 200;

    void SetUp() override
    {
        Stage::SetUp();
        SDL_setenv("SDL_VIDEODRIVER", "offscreen", 0);
        SDL_VideoInit(nullptr);
        _window = SDL_CreateWindow("test", 0, 0, kPixels, kPixels, 0);
        engine::display().setFrameSize({kPixels, kPixels});
        engine::display().setDesignSize({kPixels / 2, kPixels / 2});
        canvas = std::make_unique<engine::Canvas>(_window);
    }
    void TearDown() override
    {
        canvas = nullptr;
        SDL_DestroyWindow(_window);
        SDL_VideoQuit();
        Stage::TearDown();
    }

    // Draws the scene and keeps the frame.
    void look()
    {
        const std::string path = testing::TempDir() + "frame" + std::to_string(getpid()) + ".png";
        engine::director().draw(*canvas);
        ASSERT_TRUE(canvas->save(path.c_str()));
        const auto bytes = engine::files::read(path);
        std::filesystem::remove(path);
        frame = engine::decodePixels(std::as_bytes(std::span(*bytes)));
    }

    // The colour in the frame around a point, as RRGGBB.
    std::string at(float x, float y) const
    {
        const auto* texels = static_cast<const std::uint32_t*>(frame->pixels);
        const auto column = static_cast<int>(x * 2);
        const auto row = kPixels - 1 - static_cast<int>(y * 2);
        SDL_Color color{};
        SDL_GetRGB(texels[row * kPixels + column], frame->format, &color.r, &color.g, &color.b);
        char text[7];
        std::snprintf(text, sizeof text, "%02x%02x%02x", color.r, color.g, color.b);
        return text;
    }

    // Replaces the window, as after the loss of the old one.
    void renewCanvas()
    {
        canvas = nullptr;
        canvas = std::make_unique<engine::Canvas>(_window);
    }

    std::unique_ptr<engine::Canvas> canvas;
    engine::Pixels frame;

private:
    SDL_Window* _window = nullptr;
};
