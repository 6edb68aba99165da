// The characters' idle behaviour and their throws.
#include <cmath>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Records.h"
#include "GameLibs/Stage/Character.h"
#include "GameLibs/Stage/CharacterStage.h"
#include "GameLibs/Stage/Effects.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Display.h"
#include "engine/Sprite.h"

using CPPMyStd::randInt;
using namespace engine;

namespace {

constexpr int kBehaviourTag = 1000;
constexpr float kRunningSpeed = 50;  // points a second; a slower character walks
constexpr int kDrinkSplashes = 4;
constexpr int kSparklePairs = 10;        // along a throw
constexpr float kSparkleSeconds = 0.1f;  // between two pairs

Action waitRandomly(int least, int most, float unitSeconds = 1)
{
    return wait(static_cast<float>(randInt(least, most)) * unitSeconds);
}

Action step(std::function<void(Character&)> act)
{
    return change(0, [act = std::move(act)](Node& node) -> Change {
        auto* const character = dynamic_cast<Character*>(&node);
        return [act, character](Node&, float) {
            if (character) act(*character);
        };
    });
}

}  // namespace

// --- Steps

Action playOnce(int motion)
{
    return step([motion](Character& character) { character.changeMotion(motion); });
}

Action playLooped(int motion)
{
    return step([motion](Character& character) { character.changeMotion(motion, true); });
}

Action turnAround()
{
    return step([](Character& character) { character.turn(true); });
}

Action faceLeft(bool left)
{
    return step([left](Character& character) { character.setDirection(left); });
}

// --- Idle behaviour

// Replaces the current idle behaviour by `action`, after which `then` picks the next one.
void Character::behave(const Action& action, void (Character::*then)())
{
    stopActions(kBehaviourTag);
    run(sequence(action, call(this, [this, then] { (this->*then)(); })), kBehaviourTag);
}

void Character::stopRandAction()
{
    stopActions(kBehaviourTag);
}

void Character::runRandAction()
{
    switch (randInt(0, 3)) {
        case 0:
            changeMotion(Motion::Stand, true);
            return behave(waitRandomly(2, 4), &Character::runRandAction);
        case 3:
            changeMotion(Motion::Cheer);
            return behave(wait(1), &Character::runRandAction);
        default:
            return behave(walkSomewhere(), &Character::runRandAction);
    }
}

void Character::runRandActionAfter(const Action& first)
{
    behave(first, &Character::runRandAction);
}

void Character::runRandWalking()
{
    if (randInt(0, 1) == 1) return behave(walkSomewhere(), &Character::runRandAction);
    changeMotion(Motion::Stand, true);
    behave(waitRandomly(2, 4), &Character::runRandAction);
}

// Starts the motion, and returns the move to a random place in the other half of the stage.
Action Character::walkSomewhere()
{
    const float middle = size().width / 2;
    const int farthest = static_cast<int>(display().windowSize().width / 2 - size().width / 4);
    const bool toRight = position().x < -middle;
    const int goal = toRight ? randInt(10, farthest) : randInt(-farthest, -10);
    if (toRight == _facesLeft) turn(true);

    const Vec end{static_cast<float>(goal) - middle, position().y};
    const auto seconds = static_cast<float>(randInt(10, 30) / 10);
    const float speed = std::abs(position().x - end.x) / seconds;
    changeMotion(speed > kRunningSpeed ? Motion::Run : Motion::Walk, true);
    return moveTo(seconds, end);
}

void Character::playOneOf(std::initializer_list<int> motions)
{
    const int motion = motions.begin()[randInt(0, static_cast<int>(motions.size()) - 1)];
    const bool stands = motion == Motion::Stand;
    if (!stands || _motion != Motion::Stand) changeMotion(motion, stands);
}

void Character::runRandActionWithoutMove()
{
    playOneOf({Motion::Stand, Motion::Cheer, Motion::Despair, Motion::Nod, Motion::Fret,
               Motion::Stretch});
    behave(waitRandomly(2, 4), &Character::runRandActionWithoutMove);
}

void Character::runRandActionWithoutMovePrivateAruyaumu()
{
    playOneOf({Motion::Stand, Motion::Despair, Motion::Stretch});
    behave(waitRandomly(4, 6), &Character::runRandActionWithoutMovePrivateAruyaumu);
}

void Character::intervalRepeatMotionRand(int motion, int least, int most, bool turns)
{
    changeMotion(motion);
    std::vector<Action> rest{waitRandomly(least, most, 0.1f)};
    if (turns && randInt(0, 10) <= 4) {
        rest.push_back(turnAround());
        rest.push_back(wait(0.5f));
    }
    rest.push_back(call(this, [=, this] { intervalRepeatMotionRand(motion, least, most, turns); }));
    stopActions(kBehaviourTag);
    run(sequence(std::move(rest)), kBehaviourTag);
}

void Character::battleShove(bool isEnemy)
{
    const float way = display().windowSize().width / 4;
    const Action onwards = playLooped(isEnemy ? Motion::Beaten : Motion::Strike);
    const Action back = playLooped(isEnemy ? Motion::Strike : Motion::Beaten);
    stopActions(kBehaviourTag);
    run(sequence(onwards, moveBy(0.5f, {way / 2, 0}),
                 repeatForever(sequence(back, moveBy(1, {-way, 0}), onwards, moveBy(1, {way, 0})))),
        kBehaviourTag);
}

// --- Throws

void Character::setThrowItem(const Throw& item, int id)
{
    _throws[id] = item;
    _throw = id;
}

const Character::Throw& Character::currentThrow() const
{
    return valueAt(_throws, _throw);
}

void Character::throwItemCreate(int id)
{
    const Throw& item = valueAt(_throws, id);
    if (item.item == Nothing) return;
    const Ref<Sprite> sprite = createPicture("throwItem" + std::to_string(item.item) + ".png");
    sprite->setPosition(item.start);
    sprite->run(sequence(jumpTo(item.seconds, item.end, item.height),
                         call(this, [this, id] { throwItemEffect(id); }), removeSelf()));
    if (id != kDullThrow) throwItemKirakira(*sprite);
    _stage.add(sprite, z());
}

// Lets a flying item leave a trail of sparkles.
void Character::throwItemKirakira(Node& item)
{
    const Action sparkle = call(&item, [&stage = _stage, &item] {
        stage.addEffect(Effect::kSparkle, item.position(), item.z() + 1);
    });
    item.run(repeat(kSparklePairs, sequence(sparkle, wait(kSparkleSeconds), sparkle)));
    _stage.setEffectKirakira(item);
}

void Character::throwItemEffect(int id)
{
    const Vec end = currentThrow().end;
    switch (valueAt(_throws, id).item) {
        case Bomb:
            return _stage.addEffect(Effect::kBlast, end, CharacterStage::kSplashZ);
        case Drink:
            drinkStarted = 1;
            return _stage.setEffectDrink(end, kDrinkSplashes);
        case Meat:
            return _stage.setEffectMeat(end);
    }
}

// The hero's throw has no flying item: the hit mark of its motion stands for the landing.
void Character::hit()
{
    if (_motion != Motion::HeroThrow) {
        hasHit = true;
    } else if (currentThrow().item == Bomb) {
        _stage.setLanded(Bomb, CharacterStage::Landed::Yes);
    } else if (currentThrow().item == Drink) {
        drinkStarted = 2;
        _stage.setEffectDrink(currentThrow().end, kDrinkSplashes);
    }
}

void Character::splash()
{
    if (currentThrow().item != Drink) return;
    const auto aside = [] {
        const int way = randInt(10, 30);
        return static_cast<float>(way % 2 == 1 ? way : -way);
    };
    for (int i = 0; i < 2; ++i) {
        const float x = aside();
        _stage.addEffect(Effect::kSplash, currentThrow().end + Vec{x, aside()},
                         CharacterStage::kSplashZ);
    }
    playSound(sound::kSplash);
}
