#include "GameLibs/Widgets/ArdyGauge.h"

#include <algorithm>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr float kBarLeft = 64;
constexpr float kTroughLeft = 61;
constexpr Vec kNumberRight{34, 0};
constexpr Vec kUnitLeft{36, -1};

constexpr int kAttackPoints = 10;
constexpr int kFramesToShine = 10;   // and as many to fade
constexpr int kShineStep = 255 / 9;  // opacity a frame
constexpr float kHopHeight = 6;
constexpr float kHopSeconds = 0.5f;

}  // namespace

ArdyGauge::ArdyGauge(int points, int max, bool technical)
{
    const std::string kind = technical ? "Technical" : "";
    const auto addLayer = [this](const std::string& name, float left) {
        return addPicture(*this, name + ".png", {left, 0}, pivot::kLeft);
    };
    const auto addBar = [&](const char* layer) {
        Gauge* const bar =
            add(Gauge::create(("ardyGauge" + kind + layer + ".png").c_str(), points, max));
        bar->setPosition(kBarLeft, 0);
        return bar;
    };
    addLayer("ardyGaugeBase" + kind + "1", kTroughLeft);
    addLayer("ardyGaugeBase" + kind + "2", 0);
    _light = addLayer("ardyGageWhite" + kind, kTroughLeft);
    _bar = addBar("1");
    _brightBar = addBar("2");
    _number = addNumber(*this, points, yellowText(11), kNumberRight, pivot::kRight);
    addLabel(*this, generalText("Pt"), yellowText(10), kUnitLeft, pivot::kLeft);
    _points = points;
    shine(0);
}

void ArdyGauge::viewArdyGauge(int points, int max)
{
    if (points > _points && points % kAttackPoints == 0) {
        _number->stopActions();
        _number->run(jumpTo(kHopSeconds, kNumberRight, kHopHeight));
    }
    _points = points;
    _number->setNumber(points);
    _bar->setValue(points, max);
    _brightBar->setValue(points, max);
    shine(points);
}

void ArdyGauge::shine(int points)
{
    _shineFrames = points < kAttackPoints ? 0 : _shineFrames + 1;
    const int phase = _shineFrames % (2 * kFramesToShine);
    const int rise = std::min(phase, kFramesToShine) * kShineStep;
    const int fall = std::max(0, phase - kFramesToShine) * kShineStep;
    const int opacity = _bonusShines ? 255 : std::max(0, std::min(255, rise) - fall);
    _light->setOpacity(static_cast<std::uint8_t>(opacity));
    _brightBar->setOpacity(static_cast<std::uint8_t>(opacity));
}
