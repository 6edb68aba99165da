#pragma once

#include "engine/Sprite.h"

// A bar that shows a value as a share of its picture, from the left.
class Gauge : public engine::Sprite
{
public:
    static engine::Ref<Gauge> create(const char* picture, int value, int max)
    {
        return engine::make<Gauge>(picture, value, max);
    }

    Gauge(const char* picture, int value, int max);

    // Shows the value at once.
    void setValue(int value, int max);
    // Moves the bar towards `value`; call once a frame. From empty to full takes about `frames`
    // frames.
    void follow(int value, int max, int frames);
    // The value shown now.
    int value() const { return _value; }

private:
    const float _fullWidth;  // the picture's width
    int _value = 0;
};

// A small experience gauge with its own trough. The node's position is 8 points above the
// trough's left end.
class ExpGauge : public engine::Node
{
public:
    static engine::Ref<ExpGauge> create(int value, int max)
    {
        return engine::make<ExpGauge>(value, max);
    }

    ExpGauge(int value, int max);

    void viewExpGauge(int value, int max) { _bar->setValue(value, max); }

private:
    Gauge* _bar;
};
