#pragma once

#include "engine/ProgressBar.h"

// The figure that runs while the server is asked. It can fill up from its feet, like a bar.
class RunningFigure : public engine::Sprite
{
public:
    static engine::Ref<RunningFigure> create() { return engine::make<RunningFigure>(false); }
    static engine::Ref<RunningFigure> createFilling() { return engine::make<RunningFigure>(true); }

    explicit RunningFigure(bool fills);

    void fillTo(float percent, float seconds);
    // Lets it fill up to a mark, and answers whether it has got there. There it waits for a higher
    // one.
    bool controlProgress(float mark);
    float percent() const { return _bar ? _bar->percent() : 100; }
    bool hasProgress() const { return _bar != nullptr; }

private:
    void step();

    engine::ProgressBar* _bar = nullptr;
    int _steps = 0;
};
