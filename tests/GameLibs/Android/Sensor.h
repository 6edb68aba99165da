#pragma once

#include "tests/engine/Stage.h"

// Covers the window, and tells whether a tap gets through to it.
class Sensor : public engine::Layer
{
public:
    explicit Sensor(int priority) { receiveTouches(priority, true); }

    bool isReached()
    {
        _touched = false;
        engine::director().fingerDown(0, {160, 240});
        engine::director().fingerUp(0, {160, 240});
        return _touched;
    }

    bool touchBegan(const engine::Touch&) override { return _touched = true; }

private:
    bool _touched = false;
};
