#include "GameLibs/Widgets/ArdyGauge.h"

#include <algorithm>

#include "GameLibs/Core/DefineString.h"

using namespace engine;

namespace {

constexpr float kBarLeft = 64;
constexpr Vec kNumberPlace{34, 0};  // of its right end
constexpr Vec kUnitPlace{36, -1};

constexpr int kAttackPoints = 10;
constexpr int kCallsToShine = 10;  // and as many to fade
constexpr int kShineStep = 255 / 9;
constexpr float kHopHeight = 6;
constexpr float kHopSeconds = 0.5f;

}  // namespace

ArdyGauge::ArdyGauge(int points, int max, bool technical)
{
    const std::string kind = technical ? "Technical" : "";
    const auto addPicture = [&](const std::string& name, float left) {
        Sprite* const picture = add(make<Sprite>(Texture::load(name + ".png")));
        picture->setAnchor(0, 0.5f);
        picture->setPosition(left, 0);
        return picture;
    };
    const auto addBar = [&](const char* layer) {
        Gauge* const bar =
            add(Gauge::create(("ardyGauge" + kind + layer + ".png").c_str(), points, max));
        bar->setPosition(kBarLeft, 0);
        return bar;
    };
    addPicture("ardyGaugeBase" + kind + "1", kBarLeft - 3);
    addPicture("ardyGaugeBase" + kind + "2", 0);
    _light = addPicture("ardyGageWhite" + kind, kBarLeft - 3);
    _bar = addBar("1");
    _brightBar = addBar("2");
    _number = add(ExLabelNumber::create(points, yellowText(11)));
    _number->setAnchor(1, 0.5f);
    _number->setPosition(kNumberPlace);
    const auto unit = add(ExLabel::create(generalText("Pt"), yellowText(10)));
    unit->setAnchor(0, 0.5f);
    unit->setPosition(kUnitPlace);
    _points = points;
    shine(0);
}

void ArdyGauge::viewArdyGauge(int points, int max)
{
    if (points > _points && points % kAttackPoints == 0) {
        _number->stopActions();
        _number->run(jumpTo(kHopSeconds, kNumberPlace, kHopHeight));
    }
    _points = points;
    _number->setNumber(points);
    _bar->setValue(points, max);
    _brightBar->setValue(points, max);
    shine(points);
}

void ArdyGauge::shine(int points)
{
    _calls = points < kAttackPoints ? 0 : _calls + 1;
    const int phase = _calls % (2 * kCallsToShine);
    const int rise = std::min(phase, kCallsToShine) * kShineStep;
    const int fall = std::max(0, phase - kCallsToShine) * kShineStep;
    const int opacity = _bonusShines ? 255 : std::max(0, std::min(255, rise) - fall);
    _light->setOpacity(static_cast<std::uint8_t>(opacity));
    _brightBar->setOpacity(static_cast<std::uint8_t>(opacity));
}
