#pragma once

#include "engine/Node.h"

namespace app {

// The state of the game, as a taps script needs it; GameGuide.h implements it. Taps
// polls a function once a frame until it returns true.
class Guide
{
public:
    // A screen, by the number of its area and its own.
    struct Screen
    {
        int area = 0;
        int number = 0;
    };

    virtual ~Guide() = default;

    // The part of the scene that a finger reaches now, such as an open popup. Null while the game
    // takes no touches.
    virtual const engine::Node* front() const = 0;
    // No change of scene is under way, and the game doesn't wait for the server.
    virtual bool isIdle() const = 0;
    virtual bool isAt(Screen screen) const = 0;

    // Leads through the title and the start-up load. True once the first screen stands.
    virtual bool enter() = 0;
    // True once the game has taken the request for that screen.
    virtual bool request(Screen screen) = 0;
};

}  // namespace app
