#include "GameLibs/Widgets/AnimationButton.h"

#include <cmath>
#include <utility>

using namespace engine;

namespace {

constexpr int kTouchPriority = -1;  // before the screen's own touches
constexpr float kPressedScale = 0.9f;
constexpr Color kDisabledColor{128, 128, 128};

}  // namespace

AnimationButton::AnimationButton(Call<> press) : _press(std::move(press))
{
    receiveTouches(kTouchPriority, true);
}

void AnimationButton::addAnimatonItem(int key, const Ref<Sprite>& picture,
                                      const std::optional<Action>& action, int z)
{
    if (!picture) return;
    if (size() == Size{}) setSize(picture->size());
    if (const auto old = _items.find(key); old != _items.end()) remove(old->second);
    _items.insert_or_assign(key, add(picture, z));
    if (action) picture->run(repeatForever(*action));
}

// --- Movement

void AnimationButton::allActionStart()
{
    for (const auto& [key, picture] : _items) {
        picture->resumeActions();
    }
}

void AnimationButton::allActionPause()
{
    for (const auto& [key, picture] : _items) {
        picture->pauseActions();
    }
}

// --- Enabling

void AnimationButton::tint(Color color)
{
    for (const auto& [key, picture] : _items) {
        picture->setColor(color);
    }
}

void AnimationButton::setEnable()
{
    if (_enabled || _locked) return;
    _enabled = true;
    setVisible(true);
    tint(kWhite);
    allActionStart();
}

void AnimationButton::setDisable()
{
    if (!_enabled || _locked) return;
    letGo();
    _enabled = false;
    tint(kDisabledColor);
    allActionPause();
}

// --- Touches

// Ignores the button's scale, or a finger at the edge would lose the button by pressing it.
bool AnimationButton::reaches(Vec point) const
{
    const Vec offset = parent()->fromWindow(point) - position();
    return std::abs(offset.x) <= size().width / 2 && std::abs(offset.y) <= size().height / 2;
}

// A second finger is taken as well, so that it reaches nothing behind the button, and is ignored.
bool AnimationButton::touchBegan(const Touch& touch)
{
    if (!_enabled || !isShown() || !reaches(touch.position)) return false;
    if (_finger) return true;
    _finger = touch.finger;
    setScale(kPressedScale);
    allActionPause();
    return true;
}

void AnimationButton::touchMoved(const Touch& touch)
{
    if (_finger == touch.finger && !reaches(touch.position)) letGo();
}

void AnimationButton::touchEnded(const Touch& touch)
{
    touchMoved(touch);
    if (_finger != touch.finger) return;
    letGo();
    _press();
}

void AnimationButton::touchCancelled(const Touch& touch)
{
    if (_finger == touch.finger) letGo();
}

void AnimationButton::letGo()
{
    if (!_finger) return;
    _finger.reset();
    setScale(1);
    allActionStart();
}
