#include "Classes/Story/MessageMachine.h"

#include <utility>

namespace {

constexpr int kOpacityStep = 8;
constexpr int kFramesBeforeWait = 29;

}  // namespace

MessageMachine::MessageMachine(std::vector<int> waits) : _waits(std::move(waits))
{
}

void MessageMachine::step()
{
    if (isDone()) return;
    const bool isShowing = ++_frames <= _waits[_index - 1] + kFramesBeforeWait;
    const int direction = isShowing ? 1 : -1;
    const int opacity = _opacity + direction * kOpacityStep;
    if (opacity < 0) {
        advance();
    } else if (opacity > kOpaque) {
        _opacity = kOpaque;
    } else {
        _opacity = opacity;
        _rise += direction;
    }
}

void MessageMachine::advance()
{
    if (isDone()) return;
    ++_index;
    _frames = _opacity = _rise = 0;
}
