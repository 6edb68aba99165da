#include "GameLibs/Widgets/Gauge.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

// --- Any bar

Gauge::Gauge(const char* picture, int value, int max)
    : Sprite(Texture::load(picture)), _fullWidth(size().width)
{
    setAnchor(0, 0.5f);
    setValue(value, max);
}

void Gauge::setValue(int value, int max)
{
    _value = value;
    const float share =
        max > 0 ? std::clamp(static_cast<float>(value) / static_cast<float>(max), 0.0f, 1.0f) : 0;
    setPart({0, 0, std::floor(_fullWidth * share), size().height});
}

void Gauge::follow(int value, int max, int frames)
{
    const std::int64_t step = std::max(1, max / frames);
    const auto next = std::clamp<std::int64_t>(value, _value - step, _value + step);
    setValue(static_cast<int>(next), max);
}

// --- Experience

ExpGauge::ExpGauge(int value, int max)
{
    constexpr float kTroughY = -8;
    Sprite* const trough = add(createPicture("expGaugeBg.png"));
    trough->setPosition(trough->size().width / 2, kTroughY);
    _bar = trough->add(Gauge::create("expGauge.png", value, max));
    _bar->setPosition(0, trough->size().height / 2);
}
