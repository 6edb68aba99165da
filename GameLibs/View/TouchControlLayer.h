#pragma once

#include "engine/Director.h"

// Takes every touch while it is enabled, so that nothing can be pressed during a change of scene.
class TouchControlLayer : public engine::Layer
{
public:
    static engine::Ref<TouchControlLayer> create() { return engine::make<TouchControlLayer>(); }

    void enable(int priority)
    {
        engine::director().cancelTouches();
        receiveTouches(priority, true);
    }
    void disable() { ignoreTouches(); }

    bool touchBegan(const engine::Touch&) override { return true; }
};
