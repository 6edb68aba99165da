#include "GameLibs/Widgets/RunningFigure.h"

#include <iterator>

using namespace engine;

namespace {

// Cells of one picture, each for three steps.
constexpr Size kCell{43, 56};
constexpr int kCells[] = {0, 1, 2, 1, 0, 3, 4};
constexpr int kStepsPerCell = 3;

Rect cellAfter(int steps)
{
    const int cell = kCells[steps / kStepsPerCell % std::size(kCells)];
    return {static_cast<float>(cell) * kCell.width, 0, kCell.width, kCell.height};
}

}  // namespace

RunningFigure::RunningFigure(bool fills)
    : Sprite(Texture::load(fills ? "connectArdyBack.png" : "connectArdyFront.png"))
{
    setPart(cellAfter(0));
    schedule(&RunningFigure::step);
    if (!fills) return;
    _bar = add(make<ProgressBar>(Texture::load("connectArdyFront.png"), Edge::Bottom));
    _bar->setAnchor(0, 0);
    _bar->setPart(cellAfter(0));
}

void RunningFigure::fillTo(float percent, float seconds)
{
    if (!_bar) return;
    _bar->stopActions();
    _bar->run(progressTo(seconds, percent));
}

bool RunningFigure::controlProgress(float mark)
{
    const bool there = percent() >= mark;
    if (!_bar) return there;
    if (there) {
        _bar->pauseActions();
    } else {
        _bar->resumeActions();
    }
    return there;
}

void RunningFigure::step()
{
    const Rect cell = cellAfter(++_steps);
    setPart(cell);
    if (_bar) _bar->setPart(cell);
}
