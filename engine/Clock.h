#pragma once

#include <atomic>
#include <ctime>
#include <optional>

namespace engine {

// The time the game sees: normally the real one. In a replayed run it starts where it is told and
// moves with the steps alone; threads and HTTP replies keep to the steps then as well, so that the
// same run always goes the same way. Set it up before the first step; ask it from any thread.
class Clock
{
public:
    // Seconds since 1970. The player can set this clock at any time.
    std::time_t now() const;
    // Seconds since the phone was switched on, or in a replayed run now(). Nobody can set this
    // clock, and it goes on while the phone sleeps.
    std::time_t uptime() const;

    void replayFrom(std::time_t start);
    void followRealTime() { _replayed = false; }
    bool isReplayed() const { return _replayed; }

    // The seed of random numbers: the given number, otherwise the time.
    long randomSeed() const { return _seed ? *_seed : static_cast<long>(now()); }
    void setRandomSeed(std::optional<long> seed) { _seed = seed; }

private:
    std::atomic<bool> _replayed = false;
    std::atomic<std::time_t> _start = 0;
    std::optional<long> _seed;
};

Clock& gameClock();

}  // namespace engine
