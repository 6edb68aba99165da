#include "Classes/Land/StrongestScene.h"

#include "GameLibs/Stage/WalkIn.h"

using namespace engine;

namespace {

constexpr Vec kHeroPlace{-15, 16};
constexpr Vec kStewardPlace{-110, 16};
constexpr Vec kStewardEndPlace{-120, 16};
constexpr float kAroundTheStage = 480;  // from beyond its left edge to beyond its right one

constexpr int kLastFrame = 192;
constexpr int kLastFrameRunningPast = 174;

cue::Act loop(Character* character, int motion)
{
    return [=] { character->changeMotion(motion, true); };
}

cue::Act once(Character* character, int motion)
{
    return [=] { character->changeMotion(motion); };
}

cue::Act goLeft(Character* character, float way, float seconds)
{
    return [=] { character->run(moveBy(seconds, {-way, 0})); };
}

cue::Act comeAround(Character* character)
{
    return [=] { character->setPosition(character->position() + Vec{kAroundTheStage, 0}); };
}

}  // namespace

StrongestScene::StrongestScene(CharacterStage& stage, unsigned weapon, bool runsPast)
    : _stage(stage), _weapon(weapon), _runsPast(runsPast)
{
    characterSet(kStewardPlace, false);
    addChase();
    addEnding();
}

void StrongestScene::characterSet(Vec stewardPlace, bool stewardFacesLeft)
{
    _stage.removeCharacter(kEverybody);
    _steward = _stage.addCharacter({.id = attendant::kSteward,
                                    .slot = 3,
                                    .at = stewardPlace,
                                    .z = 1,
                                    .facesLeft = stewardFacesLeft});
    _hero = _stage.addCharacter({.id = Cast::kHero,
                                 .slot = 1,
                                 .at = kHeroPlace,
                                 .z = 2,
                                 .facesLeft = true,
                                 .weapon = _weapon});
}

void StrongestScene::addChase()
{
    _timeline.add({
        {12, loop(_hero, Motion::March)},
        {12, cue::all({loop(_steward, Motion::Walk), goLeft(_steward, 10, 0.3f)})},
        {21, loop(_steward, Motion::Stand)},
        {60, [this] { _steward->turn(false); }},
        {60, cue::all({loop(_hero, Motion::Strike), goLeft(_hero, 250, 0.5f)})},
        {60, cue::all({loop(_steward, Motion::Strike), goLeft(_steward, 250, 0.5f)})},
        {75, cue::all({comeAround(_hero), comeAround(_steward), goLeft(_hero, 200, 0.3f)})},
        {84, cue::all({once(_hero, Motion::FallForward), goLeft(_hero, 30, 0.2f)})},
    });
}

void StrongestScene::addEnding()
{
    if (_runsPast) {
        _timeline.add({
            {75, goLeft(_steward, kAroundTheStage, 1.2f)},
            {108, cue::all({comeAround(_steward), goLeft(_steward, 230, 0.4f)})},
            {114, once(_steward, Motion::FallForward)},
        });
    } else {
        _timeline.add({
            {75, goLeft(_steward, 230, 0.4f)},
            {87, loop(_steward, Motion::Stand)},
            {117, [this] { _steward->turn(true); }},
            {147, loop(_steward, Motion::Despair)},
        });
    }
}

bool StrongestScene::animationProc()
{
    _timeline.step();
    return _frame++ <= (_runsPast ? kLastFrameRunningPast : kLastFrame);
}

void StrongestScene::skip()
{
    _timeline.clear();
    characterSet(kStewardEndPlace, _runsPast);
    _steward->changeMotion(_runsPast ? Motion::FallForward : Motion::Despair, !_runsPast);
    _hero->changeMotion(Motion::FallForward);
}
