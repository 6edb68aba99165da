#include "GameLibs/Stage/Curtain.h"

#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Log.h"

using namespace engine;

namespace {

// All frames lie in one picture, two in a row.
constexpr Size kFrameSize{320, 145};
constexpr int kFramesInRow = 2;

}  // namespace

Curtain::Curtain() : Sprite(Texture::load(kPicture))
{
    setVisible(false);
}

void Curtain::close()
{
    log("sceneChange()");
    if (_state == Moving && _frame < kClosedFrame) return;
    const int frame = _state == Moving ? kFrames - _frame : 0;  // opening mirrors closing
    if (frame == kClosedFrame) return hang();
    _state = Moving;
    _waits = false;
    show(frame);
}

void Curtain::open()
{
    log("sceneChangeStartClose()");
    if (_state == Moving) return;
    hang();
    _state = Moving;
}

void Curtain::hang()
{
    _state = Closed;
    _waits = false;
    show(kClosedFrame);
}

void Curtain::proc()
{
    if (_state != Moving) return;
    _waits = !_waits;
    if (_waits) return;
    show(_frame + 1);
    if (_frame == kClosedFrame) _state = Closed;
    if (_frame == kFrames) _state = Open;
}

void Curtain::show(int frame)
{
    _frame = frame;
    setVisible(frame < kFrames);
    setPart(cell(frame));
}

Rect Curtain::cell(int frame)
{
    return sheetCell(kFrameSize, kFramesInRow, frame);
}
