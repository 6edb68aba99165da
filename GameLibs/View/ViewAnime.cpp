#include "GameLibs/View/ViewAnime.h"

namespace {

constexpr int kClosed = 6;  // of 12 frames, two steps each
constexpr int kFrames = 12;

constexpr int kFaceUpZ = 85;

ViewAnime*& instance()
{
    static ViewAnime* instance = nullptr;
    return instance;
}

}  // namespace

ViewAnime* ViewAnime::getInstance()
{
    return instance();
}

ViewAnime::ViewAnime()
{
    instance() = this;
}

ViewAnime::~ViewAnime()
{
    if (instance() == this) instance() = nullptr;
}

void ViewAnime::proc()
{
    if (_curtain != Curtain::Moving) return;
    _wait = !_wait;
    if (_wait) return;
    ++_frame;
    if (_frame == kClosed) _curtain = Curtain::Closed;
    if (_frame == kFrames) _curtain = Curtain::Open;
}

void ViewAnime::sceneChange()
{
    _curtain = Curtain::Moving;
    _frame = 0;
    _wait = false;
}

void ViewAnime::sceneChangeStartClose()
{
    if (_curtain == Curtain::Moving) return;
    _curtain = Curtain::Moving;
    _frame = kClosed;
    _wait = false;
}

void ViewAnime::setCurtainLow()
{
    _curtain = Curtain::Open;
    _frame = kClosed;
}

FaceUp* ViewAnime::addCharacterFaceUp(const FaceUp::Line& line, bool leaves, bool high)
{
    if (_face) {
        _face->say(line.text);
    } else {
        _face = add(engine::make<FaceUp>(line, leaves, high), kFaceUpZ);
    }
    return _face.get();
}

void ViewAnime::removeCharacterFaceUp()
{
    remove(_face.get());
}
