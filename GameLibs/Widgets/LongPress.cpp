#include "GameLibs/Widgets/LongPress.h"

#include <cmath>
#include <utility>

using namespace engine;

LongPress::LongPress(int frames, Call<> held) : _frames(frames), _held(std::move(held))
{
    schedule(&LongPress::countFrame);
}

void LongPress::begin(Vec point)
{
    _start = point;
    _framesLeft = _frames;
}

void LongPress::move(Vec point)
{
    if (std::hypot(point.x - _start.x, point.y - _start.y) >= kSlip) end();
}

bool LongPress::end()
{
    return std::exchange(_framesLeft, 0) > 0;
}

void LongPress::countFrame()
{
    if (_framesLeft > 0 && --_framesLeft == 0) _held();
}
