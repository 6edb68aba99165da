#pragma once

#include "engine/ProgressBar.h"

// The figure that runs during a request to the server. It can fill up from its feet, like a bar.
class RunningFigure : public engine::Sprite
{
public:
    static engine::Ref<RunningFigure> create() { return engine::make<RunningFigure>(false); }
    static engine::Ref<RunningFigure> createFilling() { return engine::make<RunningFigure>(true); }

    explicit RunningFigure(bool fills);

    void fillTo(float percent, float seconds);
    // Fills the figure up to `mark`, and returns true once it has got there. The filling then holds
    // until a higher mark is given.
    bool controlProgress(float mark);
    float percent() const { return _bar ? _bar->percent() : 100; }
    bool hasProgress() const { return _bar != nullptr; }

private:
    void updateProgressAnime();

    engine::ProgressBar* _bar = nullptr;
    int _steps = 0;
};
