#pragma once

#include "engine/Sprite.h"

// A bar that shows how much there is of something: so much of its picture, from the left.
class Gauge : public engine::Sprite
{
public:
    static engine::Ref<Gauge> create(const char* picture, int value, int max)
    {
        return engine::make<Gauge>(picture, value, max);
    }

    Gauge(const char* picture, int value, int max);

    // At once.
    void setValue(int value, int max);
    // Runs towards it, a bit at each call: once a frame. From empty to full takes about so many.
    void follow(int value, int max, int calls);
    // What is shown now.
    int value() const { return _value; }

private:
    const float _whole;  // the picture's width
    int _value = 0;
};

// The experience of one among several, in a trough of its own. Its place is 8 points above the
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
