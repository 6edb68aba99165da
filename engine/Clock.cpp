#include "engine/Clock.h"

#include "engine/Director.h"

namespace engine {

Clock& gameClock()
{
    static Clock clock;
    return clock;
}

std::time_t Clock::now() const
{
    if (!_replayed) return std::time(nullptr);
    return _start + static_cast<std::time_t>(director().steps() / kStepsPerSecond);
}

std::time_t Clock::uptime() const
{
    if (_replayed) return now();
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return time.tv_sec;
}

void Clock::replayFrom(std::time_t start)
{
    _start = start;
    _replayed = true;
}

}  // namespace engine
