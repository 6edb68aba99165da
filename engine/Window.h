#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/Application.h"
#include "engine/Canvas.h"
#include "engine/Geometry.h"

union SDL_Event;

namespace engine {

// The surface that the game is drawn on, and the source of the player's touches, keys and text. It
// can also be off-screen, where the same frames are drawn unseen.
class Window
{
public:
    // Returns null when there is no screen. One that `shrinks` is made as large as the screen
    // allows, in the same shape.
    static std::unique_ptr<Window> open(const std::string& title, Size pixels, bool onScreen,
                                        bool shrinks = false);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    Canvas& canvas() { return *_canvas; }

    // Passes on the events since the last frame: fingers and keys to the director, typed text
    // to the text box, and that the game is out of sight or back.
    void handOn(Application& game);

private:
    explicit Window(SDL_Window* window);

    void handOn(const SDL_Event& event, Application& game);
    void press(std::int64_t finger, Vec place);
    void move(std::int64_t finger, Vec place) const;
    void lift(std::int64_t finger, Vec place);
    void leave(Application& game);
    static void comeBack(Application& game);
    void pressKey(int key, int modifiers);
    void renewCanvas();
    void fitFrame();
    void followTextBox();
    Vec fromMouse(int x, int y) const;
    Vec fromFinger(float x, float y) const;

    SDL_Window* _window;
    std::unique_ptr<Canvas> _canvas;
    // The fingers that are down, in the order of their numbers in the game, each as the system
    // calls it.
    std::vector<std::int64_t> _fingers;
    bool _types = false;
};

}  // namespace engine
