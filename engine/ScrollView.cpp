#include "engine/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/Director.h"

namespace engine {

namespace {

constexpr float kSlack = 8;         // points; a finger that moves less is still tapping
constexpr float kFriction = 0.93f;  // the share of a flick's speed left after a step
constexpr float kBrake = 0.5f;      // the same beyond the ends
constexpr float kReturn = 0.3f;     // the part of the way back made in a step
constexpr float kRest = 0.3f;       // points in a step; slower content stands still

}  // namespace

ScrollView::ScrollView(Size size, Ref<Node> content)
    : _content(add(content ? content : make<Node>()))
{
    setSize(size);
    setAnchor(0.5f, 0.5f);
    setAnchorPlaces(false);
    receiveTouches(priority::kScreen, false);
    moveTo(minOffset());
}

void ScrollView::setContentSize(Size size)
{
    _content->setSize(size);
    director().onStepEnd({this, [this] { settle(); }});
}

void ScrollView::setOffset(float offset)
{
    _speed = 0;
    if (_fingers.empty()) stop();
    moveTo(offset);
    director().onStepEnd({this, [this] { settle(); }});
}

void ScrollView::settle()
{
    if (!_gliding && _offset != nearest(_offset)) moveTo(nearest(_offset));
}

float ScrollView::nearest(float offset) const
{
    return std::max(minOffset(), std::min(maxOffset(), offset));
}

void ScrollView::moveTo(float offset)
{
    _offset = offset;
    _content->setPosition(0, offset);
    scrolled();
}

// --- Touches

void ScrollView::setTakesTouches(bool takes)
{
    _takesTouches = takes;
    if (takes) return;
    for (const int finger : std::vector(_fingers)) {
        Touch touch;
        touch.finger = finger;
        touchCancelled(touch);
    }
}

bool ScrollView::follows(const Touch& touch) const
{
    return std::find(_fingers.begin(), _fingers.end(), touch.finger) != _fingers.end();
}

bool ScrollView::touchBegan(const Touch& touch)
{
    if (!_takesTouches || !isShown() || !holds(touch.position)) return false;
    _moved = !_fingers.empty();  // two fingers don't tap
    if (_fingers.empty()) {
        _pulled = 0;
        _speed = 0;
        _gliding = true;
        schedule(&ScrollView::glide);
    }
    _fingers.push_back(touch.finger);
    return true;
}

void ScrollView::touchMoved(const Touch& touch)
{
    if (_fingers.empty() || touch.finger != _fingers.front()) return;
    const Vec now = fromWindow(touch.position);
    if (_moved) {
        pull(now.y - fromWindow(touch.previous).y);
        return;
    }
    // The content starts from where it is, without a jump.
    const Vec way = now - fromWindow(touch.start);
    if (way.length() <= kSlack) return;
    _moved = true;
    pull(way.y * (1 - kSlack / way.length()));
}

void ScrollView::pull(float distance)
{
    if (minOffset() >= maxOffset()) return;
    _pulled += distance;
    moveTo(_bounces ? _offset + distance : nearest(_offset + distance));
}

void ScrollView::touchEnded(const Touch& touch)
{
    if (std::erase(_fingers, touch.finger) == 0 || !_fingers.empty()) return;
    if (_pulled != 0) measureSpeed();
    if (std::abs(_speed) < kRest && _offset == nearest(_offset)) rest();
}

// The finger's latest movement counts most, so that a finger that rests before lifting doesn't
// flick.
void ScrollView::measureSpeed()
{
    _speed += (_pulled - _speed) * 0.6f;
    _pulled = 0;
}

void ScrollView::glide()
{
    if (!_fingers.empty()) {
        measureSpeed();
        return;
    }
    _speed *= _offset == nearest(_offset) ? kFriction : kBrake;
    const float next = _offset + _speed;
    const float beyond = next - nearest(next);
    moveTo(next - beyond * (_bounces ? kReturn : 1));
    if (std::abs(_speed) < kRest && std::abs(beyond) < kRest) rest();
}

void ScrollView::rest()
{
    stop();
    const float place = nearest(std::round(_offset));  // between two pixels texts would blur
    if (place != _offset) moveTo(place);
}

void ScrollView::stop()
{
    _gliding = false;
    unschedule(&ScrollView::glide);
}

}  // namespace engine
