#include "Classes/Status/Slot/SlotRules.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/Reply.h"

namespace {

// Speeds are points a frame.
constexpr float kFullSpeed = 30;
constexpr float kCrawlSpeed = 3;
constexpr float kSpinUp = 1;
constexpr float kSlowDown = 0.3f;
constexpr float kBrake = 0.2f;
constexpr float kHardBrake = 0.6f;
constexpr int kSpinUpFrames = 60;
constexpr int kFullSpeedFrames = 30;

}  // namespace

std::vector<SlotSettingData> findSlotPrizes(const SettingData& settings, int loginDays)
{
    if (settings.slotSetting.empty()) return {};
    return settings.getSlotSettingData(std::min(loginDays, settings.slotSetting.rbegin()->first));
}

SlotRate makeLoginBonusInfoData(std::string_view table, int loginDays)
{
    std::map<int, float> rates;
    for (const std::string_view line : CPPMyStd::split(table, "\n")) {
        const Row row(line, ":");
        if (row.size() >= 2) rates[row.number(0)] = static_cast<float>(row.decimal(1));
    }
    if (rates.empty()) return {};
    if (loginDays >= rates.rbegin()->first) return {.rate = rates.rbegin()->second, .isMax = true};
    const auto [lastDay, rate] = *rates.lower_bound(loginDays);
    return {rate, lastDay - loginDays + 1};
}

// --- The reel

void SlotReel::start(std::size_t stopIndex)
{
    _stopIndex = stopIndex;
    _phase = Phase::SpinningUp;
    _speed = 0;
    _frames = 0;
    _stopRequested = false;
}

void SlotReel::step()
{
    if (!isTurning()) return;
    const float turn = static_cast<float>(_symbols) * kSymbolDistance;
    _position += _speed;
    while (_position > turn)
        _position -= turn;
    _phase == Phase::SpinningUp ? spinUp() : slowDown();
}

void SlotReel::spinUp()
{
    _speed = std::min(_speed + kSpinUp, kFullSpeed);
    if (++_frames <= kSpinUpFrames && !_stopRequested) return;
    _phase = Phase::Stopping;
    _frames = 0;
}

void SlotReel::slowDown()
{
    if (_stopRequested || _speed <= kCrawlSpeed) return brake();
    if (_frames++ > kFullSpeedFrames) _speed -= kSlowDown;
}

// Crawls on to the chosen symbol, overshoots a little, and backs up.
void SlotReel::brake()
{
    const float target = static_cast<float>(passed()) * kSymbolDistance;
    if (symbol(0) != _stopIndex) {
        _speed = kCrawlSpeed;
    } else if (_speed > 0) {
        _speed -= _stopRequested ? kHardBrake : kBrake;
    } else if (_position > target + kCrawlSpeed) {
        _speed = -kCrawlSpeed;
    } else {
        _position = target;
        _phase = Phase::Resting;
    }
}

// How many symbols have moved past the window's middle in this turn.
std::size_t SlotReel::passed() const
{
    return static_cast<std::size_t>(std::max(std::ceil(_position / kSymbolDistance) - 1, 0.0f));
}

std::size_t SlotReel::symbol(std::size_t place) const
{
    return (passed() + place + _symbols - 1) % _symbols;
}

float SlotReel::height(std::size_t place) const
{
    return static_cast<float>(passed() + place) * kSymbolDistance - _position;
}
