#pragma once

#include <algorithm>
#include <cstdint>

#include "Classes/Battle/Rules/Basics.h"

namespace battle {

// An effect that lasts some seconds. Each declaration says what `value` means.
struct Timed
{
    bool on = false;
    int elapsed = 0;  // steps
    int seconds = 0;
    float value = 0;

    void start(int duration, float newValue = 0) { *this = {true, 0, duration, newValue}; }
    void end() { *this = {}; }
    void step()
    {
        if (on && ++elapsed > std::int64_t{seconds} * kStepsPerSecond) end();
    }
    float valueOr(float whenOff) const { return on ? value : whenOff; }
};

// Poison or regeneration: the value is the hit points of each tick.
struct Ticking : Timed
{
    int intervalSeconds = 0;  // 0: no ticks

    bool ticks() const
    {
        return on && intervalSeconds > 0 &&
               elapsed % (std::int64_t{intervalSeconds} * kStepsPerSecond) == 0;
    }
};

// Counts the steps down to one later moment.
class Delay
{
public:
    void start(float seconds) { _steps = std::max(1, toInt(seconds * kStepsPerSecond + 0.5f)); }
    void cancel() { _steps = 0; }
    bool isRunning() const { return _steps > 0; }
    // Returns true in the step in which the delay ends.
    bool step() { return _steps > 0 && --_steps == 0; }

private:
    int _steps = 0;
};

}  // namespace battle
