#pragma once

#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/Gauge.h"

// The hero's gauge for special attacks: a bar with its points. The bar shines from 10 points on,
// the cost of an attack.
class ArdyGauge : public engine::Node
{
public:
    // `technical`: for battles with two parties, whose gauges look different.
    static engine::Ref<ArdyGauge> create(int points, int max, bool technical)
    {
        return engine::make<ArdyGauge>(points, max, technical);
    }

    ArdyGauge(int points, int max, bool technical);

    // Call once a frame.
    void viewArdyGauge(int points, int max);
    // While on, the bar stays bright instead of pulsing: the blink of a gauge bonus.
    void ardyGaugeShine(bool on) { _bonusShines = on; }

private:
    void shine(int points);

    engine::Sprite* _light;
    Gauge* _bar;
    Gauge* _brightBar;
    ExLabelNumber* _number;
    int _points = 0;
    int _shineFrames = 0;  // since the bar began to shine
    bool _bonusShines = false;
};
