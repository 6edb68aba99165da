#pragma once

#include "engine/Node.h"

// A screen within a scene: a list, a details page, a menu. Its scene shows one at a time.
class SubScene : public engine::ColorLayer
{
public:
    // Builds the screen. The one before it has left by then.
    virtual void init() = 0;
    // Once a frame. Answers the number of the screen to show: its own to stay.
    virtual int proc() = 0;
    // Takes off the stage and the header what it has put there. The next screen has already taken
    // over what it needs.
    virtual void leave() {}

    // Lies above the screen, and above all else in its scene.
    engine::Layer& baseLayer() { return *_baseLayer; }

private:
    const engine::Ref<engine::Layer> _baseLayer = engine::make<engine::Layer>();
};
