#pragma once

#include <cstddef>
#include <string_view>
#include <vector>

#include "GameLibs/GameData/SettingData.h"

// The prizes for so many log-in days in a row. Above every tier, those of the highest.
std::vector<SlotSettingData> findSlotPrizes(const SettingData& settings, int loginDays);

// The player's tier, as the information panel shows it.
struct SlotRate
{
    float rate = 1;
    int daysToNext = 0;
    bool isMax = false;
    bool operator==(const SlotRate&) const = default;
};
// `table` has lines of "days:rate".
SlotRate makeLoginBonusInfoData(std::string_view table, int loginDays);

// The movement of the reel, a frame at a time: it spins up, runs, slows down, and comes to rest
// with the chosen symbol in the middle of the window.
class SlotReel
{
public:
    static constexpr float kSymbolDistance = 54;  // points

    explicit SlotReel(std::size_t symbols) : _symbols(symbols) {}

    void start(std::size_t stopIndex);
    // Cuts the run short; the reel still stops on the chosen symbol.
    void requestStop() { _stopRequested = true; }
    void step();
    bool isTurning() const { return _phase != Phase::Resting; }

    // The symbols in sight count upwards from 0; the reel rests on the one at place 0 or 1.
    std::size_t symbol(std::size_t place) const;
    // That symbol's height above the window's middle, in points.
    float height(std::size_t place) const;

private:
    enum class Phase { Resting, SpinningUp, Stopping };

    std::size_t passed() const;
    void spinUp();
    void slowDown();
    void brake();

    const std::size_t _symbols;
    std::size_t _stopIndex = 0;
    Phase _phase = Phase::Resting;
    float _position = 0;  // points moved, within one turn
    float _speed = 0;     // points a frame
    int _frames = 0;      // of the phase
    bool _stopRequested = false;
};
