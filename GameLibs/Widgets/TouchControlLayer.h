#pragma once

#include <limits>

#include "engine/Director.h"

// Takes every touch while it is enabled, so that nothing can be pressed during a change of scene.
class TouchControlLayer : public engine::Layer
{
public:
    static engine::Ref<TouchControlLayer> create() { return engine::make<TouchControlLayer>(); }

    // With a priority, the layer takes only the touches that no earlier receiver has taken.
    void enable(int priority = kBeforeAll)
    {
        engine::director().cancelTouches();
        receiveTouches(priority, true);
    }
    void disable() { ignoreTouches(); }

    bool touchBegan(const engine::Touch&) override { return true; }

private:
    // Comes before every receiver except a text box that is being edited.
    static constexpr int kBeforeAll = std::numeric_limits<int>::min() + 1;
};
