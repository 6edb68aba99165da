#include "GameLibs/Widgets/RunningFigure.h"

#include <iterator>

#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// The figure's poses lie side by side in one picture.
constexpr Size kCellSize{43, 56};
constexpr int kCellCount = 5;
constexpr int kCellOrder[] = {0, 1, 2, 1, 0, 3, 4};
constexpr int kStepsPerCell = 3;

Rect cellAfter(int steps)
{
    const int cell = kCellOrder[steps / kStepsPerCell % std::size(kCellOrder)];
    return sheetCell(kCellSize, kCellCount, cell);
}

}  // namespace

RunningFigure::RunningFigure(bool fills)
    : Sprite(Texture::load(fills ? "connectArdyBack.png" : "connectArdyFront.png"))
{
    setPart(cellAfter(0));
    schedule(&RunningFigure::updateProgressAnime);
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
    const bool hasArrived = percent() >= mark;
    if (!_bar) return hasArrived;
    if (hasArrived) {
        _bar->pauseActions();
    } else {
        _bar->resumeActions();
    }
    return hasArrived;
}

void RunningFigure::updateProgressAnime()
{
    const Rect cell = cellAfter(++_steps);
    setPart(cell);
    if (_bar) _bar->setPart(cell);
}
