#include "Classes/PictureBook/MonsterPlay.h"

#include <algorithm>
#include <cmath>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// Distances are in points. A monster's position is the lower left corner of its box.
constexpr Vec kBody{60, 40};  // within the box
constexpr float kGrabRadius = 35;
constexpr float kRubRadius = 30;
constexpr float kLeastMove = 20;  // of the finger, before it counts as moving
constexpr float kGrabSlip = 40;   // a longer move turns a grab into rubbing

constexpr int kDoubleTapFrames = 15;
constexpr float kBeatenSeconds = 1;
constexpr float kDespairSeconds = 3;

constexpr int kLiftFrames = 30;
constexpr Vec kLiftedShift{40, 30};  // a lifted monster moves left and down by this
constexpr Vec kGrip{120, 80};        // where the finger holds a carried monster's box
constexpr float kLeftmost = -190;
constexpr float kGround = -65;
constexpr float kLowestCarried = -64;
constexpr float kHighestCarried = -35;  // where the headline doesn't hide the face yet
constexpr float kDropHeight = -120;     // pulled below this, a monster slips from the finger
constexpr float kFallSpeed = 9;         // points a frame
constexpr int kGroundDepth = 30;        // a monster lands up to so far above kGround
constexpr float kCalmSeconds = 2;

constexpr int kRubsForHearts = 41;
constexpr float kJoySeconds = 3;
constexpr Vec kHeartSource{60, 60};
constexpr Vec kHeartWays[] = {{-26, 30}, {20, 38}, {-8, 44}, {32, 24}, {6, 34}, {-34, 20}};
constexpr float kHeartGapSeconds = 0.12f;
constexpr float kHeartSeconds = 0.9f;

void addHearts(Character& monster)
{
    float delay = 0;
    for (const Vec way : kHeartWays) {
        Sprite* const heart = addPicture(monster, "pettingHeart.png", kHeartSource);
        heart->setScale(0);
        heart->run(
            sequence(wait(delay),
                     together(moveBy(kHeartSeconds, way),
                              sequence(scaleTo(kHeartSeconds / 2, 1), fadeOut(kHeartSeconds / 2))),
                     removeSelf()));
        delay += kHeartGapSeconds;
    }
}

}  // namespace

MonsterPlay::MonsterPlay(CharacterStage& stage) : _stage(stage)
{
    receiveTouches(priority::kScreen, false);
    schedule(&MonsterPlay::step);
}

void MonsterPlay::step()
{
    if (_doubleTapFrames > 0) --_doubleTapFrames;
    if (_grabbed && ++_heldFrames == kLiftFrames) lift(*_grabbed.get());
    if (_falling) fall();
    if (!_lifted) return;
    for (Character* const other : _stage.characters(kOwnMonsters)) {
        if (other != _lifted.get())
            other->setDirection(other->position().x > _lifted->position().x);
    }
}

// Returns the first monster, in the order of the slots, whose body is within `radius` of the
// finger.
Character* MonsterPlay::findMonster(Vec finger, float radius) const
{
    for (Character* const monster : _stage.characters(kOwnMonsters)) {
        if ((monster->toWindow(kBody) - finger).length() <= radius) return monster;
    }
    return nullptr;
}

// --- The finger

bool MonsterPlay::touchBegan(const Touch& touch)
{
    if (_isTouched) return false;
    _isTouched = true;
    _hasMoved = false;
    _heldFrames = 0;
    _grabbed = findMonster(touch.position, kGrabRadius);
    if (_grabbed) {
        if (_doubleTapFrames > 0) beat(*_grabbed.get());
        _doubleTapFrames = kDoubleTapFrames;
    }
    return true;
}

void MonsterPlay::touchMoved(const Touch& touch)
{
    const float way = (touch.position - touch.start).length();
    _hasMoved = _hasMoved || way >= kLeastMove;
    if (!_hasMoved) return;
    if (_lifted) {
        carry(touch.position);
    } else if (_grabbed) {
        if (way > kGrabSlip) _grabbed = nullptr;
    } else if (Character* const monster = findMonster(touch.position, kRubRadius)) {
        rub(*monster);
    }
}

void MonsterPlay::touchEnded(const Touch&)
{
    _isTouched = false;
    _rubs.clear();
    _grabbed = nullptr;
    if (!_lifted) return;
    _falling = _lifted;
    _lifted = nullptr;
    _landingHeight = kGround + static_cast<float>(CPPMyStd::randInt(0, kGroundDepth));
}

// --- The monsters' reactions

void MonsterPlay::beat(Character& monster)
{
    playSound(sound::kThump);
    monster.stopAction();
    monster.changeMotion(Motion::Beaten);
    monster.runRandActionAfter(
        sequence(wait(kBeatenSeconds), playOnce(Motion::Despair), wait(kDespairSeconds)));
}

void MonsterPlay::lift(Character& monster)
{
    _grabbed = nullptr;
    _lifted = &monster;
    for (Character* const each : _stage.characters(kOwnMonsters)) {
        each->stopAction();
        each->changeMotion(each == &monster ? Motion::Lifted : Motion::WatchLifted, true);
    }
    const Vec place = monster.position() - kLiftedShift;
    monster.setPosition(place.x, place.y < kGround ? kLowestCarried : place.y);
}

void MonsterPlay::carry(Vec finger)
{
    Character& monster = *_lifted.get();
    const Vec place = _stage.fromWindow(finger - kGrip);
    monster.setPosition(std::max(place.x, kLeftmost),
                        place.y < kGround ? kLowestCarried : std::min(place.y, kHighestCarried));
    if (place.y >= kDropHeight) return;
    _lifted = nullptr;
    land(monster, kLowestCarried);
}

void MonsterPlay::fall()
{
    Character& monster = *_falling.get();
    monster.setPosition(monster.position() - Vec{0, kFallSpeed});
    if (monster.position().y >= _landingHeight) return;
    _falling = nullptr;
    land(monster, _landingHeight);
}

void MonsterPlay::land(Character& monster, float height)
{
    monster.setPosition(monster.position().x, height);
    stopWorryAll();
}

void MonsterPlay::stopWorryAll()
{
    for (Character* const monster : _stage.characters(kOwnMonsters)) {
        monster->stopAction();
        monster->changeMotion(Motion::Stand, true);
        monster->runRandActionAfter(wait(kCalmSeconds));
    }
}

void MonsterPlay::rub(Character& monster)
{
    if (++_rubs[&monster] < kRubsForHearts) {
        if (monster.motion() != Motion::Stand && monster.motion() != Motion::Cheer)
            monster.changeMotion(Motion::Stand, true);
        monster.stopRandAction();
        return;
    }
    _rubs.clear();
    playSound(sound::kPetted);
    addHearts(monster);
    monster.stopAction();
    monster.changeMotion(Motion::Cheer, true);
    // A plain action, so that stopRandAction() of further rubbing leaves it running.
    monster.run(
        sequence(wait(kJoySeconds), call(&monster, [&monster] { monster.runRandAction(); })));
}
