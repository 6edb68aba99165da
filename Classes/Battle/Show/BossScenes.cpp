// The scenes of the choreography in which a boss has the lead, and those of the rush.
#include <algorithm>
#include <iterator>

#include "Classes/Battle/Show/Choreography.h"
#include "Classes/Battle/Show/Flourishes.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "engine/Display.h"

using CPPMyStd::randInt;
using namespace engine;
using namespace Motion;

namespace {

constexpr int kRoarFrame = 45;

// The times, in seconds, in which the other enemies get out of a special's way.
struct Retreat
{
    float before = 0;  // 0: the enemies stay
    float out = 0;
    float away = 0;
    float back = 0;
};
constexpr Retreat kLongRetreat{0.3f, 0.5f, 1.5f, 0.5f};
constexpr Retreat kRetreat{0.5f, 0.3f, 1.2f, 0.6f};
constexpr float kRetreatWay = -80;

// The party slides back by up to the window's width divided by this number.
constexpr int kUsualKnockBack = 8;

struct BossSpecial
{
    int frames;  // until the special hits
    int motion;  // in the numbering of the boss's body
    Retreat retreat = {};
    float windUp = 0;                 // seconds of standing before the motion
    int knockBack = kUsualKnockBack;  // for a party that the special fells
};
// By special type.
constexpr BossSpecial kBossSpecials[] = {
    {40, Crash},
    {20, 2, {}, 0, 4},
    {60, 8, kLongRetreat},
    {55, 3, kRetreat, 0, 2},
    {47, 6},
    {60, 5},
    {70, 7},
    {40, 2},
    {40, 4},
    {55, 8, kRetreat},
    {40, 5, kRetreat, 0.5f},
    {50, 4, kRetreat},
    {40, 5, kRetreat, 0.5f},
    {30, 6},
};
constexpr int kSweep = 2;  // the special that throws the party about before it hits
constexpr float kSweepReturnX = -70;

constexpr unsigned kBossBeatenEffect = 7;
constexpr int kBossBeatenZ = 40;
constexpr Rect kDefeatFlash{-160, -113.5f, 320, 640};

const BossSpecial& specialOf(int type)
{
    return kBossSpecials[std::clamp(type, 0, static_cast<int>(std::size(kBossSpecials)) - 1)];
}

Action sweptAway()
{
    const Action delay = wait(static_cast<float>(randInt(1, 3)) * 0.1f + 0.5f);
    const auto way = static_cast<float>(randInt(40, 80));
    const Action comeBack = moveBy(0.5f, {way, 0});
    if (randInt(0, 1) == 0) {
        return sequence(delay, playOnce(FallBack), jumpBy(0.5f, {-way, 0}, 20), wait(0.8f),
                        playOnce(RiseFromBack), comeBack);
    }
    return sequence(delay, playOnce(Skid), moveBy(0.5f, {-way, 0}), wait(0.8f), playOnce(Run),
                    comeBack);
}

Action stepAside(const Retreat& retreat)
{
    return sequence(wait(retreat.before), turnAround(), wait(0.1f), playLooped(Run),
                    moveBy(retreat.out, {kRetreatWay, 0}), wait(retreat.away), turnAround(),
                    playLooped(Walk), moveBy(retreat.back, {-kRetreatWay, 0}), playLooped(Stand));
}

void loseClash(const Fighter& fighter)
{
    constexpr int kOrdinaryLosses[] = {FallBack, Guard, Skid};
    const Character& body = *fighter.character;
    fighter->changeMotion(isLargeBoss(body) ? motionsOf(body).staggered
                                            : kOrdinaryLosses[randInt(0, 2)]);
}

}  // namespace

// --- The boss appears

void Choreography::battleAnimationSceneBossInit()
{
    _troupe.stage().setCharaMoveWithScrollFlg(kEverybody, true);
}

void Choreography::stopScrollingAtEnd()
{
    if (_frame == _length) _troupe.stage().setCharaMoveWithScrollFlg(kEverybody, false);
}

void Choreography::battleAnimationSceneBossEncount()
{
    for (const Fighter& fighter : _troupe.fighters()) {
        fighter->changeMotion(Walk, true);
        if (!fighter.isEnemy()) fighter->run(moveToX(1, _troupe.restingPlaceOf(fighter.slot).x));
    }
    if (Character* const hero = _troupe.hero()) {
        // He shrinks back from a boss, but not from a rare monster.
        const bool walksOn = _troupe.opponents().bossKind == battle::BossKind::None;
        hero->changeMotion(walksOn ? Walk : Fret, walksOn);
        hero->moveWithScroll = !walksOn;
    }
}

void Choreography::meetBoss()
{
    if (_frame == kRoarFrame) {
        _troupe.stage().setBgScrollFlg(0);
        _troupe.standStill();
        for (const Fighter& enemy : _troupe.enemies()) {
            const int place = enemy.slot - battle::kFirstEnemySlot;
            if (_troupe.opponents().enemies.at(place).specials.empty()) continue;
            enemy->changeMotion(motionsOf(*enemy.character).appearance);
        }
    }
    stopScrollingAtEnd();
}

// --- The boss's special

std::vector<Fighter> Choreography::targetsOfBoss() const
{
    std::vector<Fighter> targets = _troupe.party();
    if (_troupe.facesLargeBoss()) return targets;
    const int line = _troupe.lineOf(_cue.attacker);
    std::erase_if(targets,
                  [&](const Fighter& member) { return _troupe.lineOf(member.slot) != line; });
    return targets;
}

void Choreography::battleAnimationSceneBossSpecial()
{
    const BossSpecial& special = specialOf(_cue.specialType);
    const bool sweeps = _cue.specialType == kSweep;
    _length = special.frames;

    for (const Fighter& member : targetsOfBoss()) {
        member->stopAction();
        member->changeMotion(randInt(0, 1) == 0 ? Ready : Fret, true);
        if (sweeps) member->run(sweptAway());
    }
    for (const Fighter& enemy : _troupe.enemies()) {
        if (enemy.slot == _cue.attacker) {
            enemy->stopAction();
            enemy->changeMotion(Stand);
            enemy->run(sequence(wait(special.windUp), playOnce(special.motion)));
            if (sweeps) enemy->run(sequence(wait(2), playOnce(Walk), moveToX(1, kSweepReturnX)));
        } else if (special.retreat.before > 0) {
            enemy->stopAction();
            enemy->run(stepAside(special.retreat));
        }
    }
}

void Choreography::battleAnimationSceneBossSpecialEnd()
{
    const int part = _cue.down ? specialOf(_cue.specialType).knockBack : kUsualKnockBack;
    const int farthest = static_cast<int>(display().windowSize().width) / part;
    for (const Fighter& member : targetsOfBoss()) {
        member->stopAction();
        if (_cue.guarded) {
            member->changeMotion(Guard, false, Cheer, false);
            continue;
        }
        if (!_cue.down && _cue.specialType == kSweep) continue;

        const auto way = static_cast<float>(randInt(farthest / 2, farthest));
        member->changeMotion(FallBack);
        member->run(moveBy(0.2f, {-way, 0}));
        if (_cue.down) continue;
        member->run(sequence(wait(0.7f), playOnce(RiseFromBack),
                             wait(static_cast<float>(member.slot) * 0.1f + 0.3f),
                             moveBy(0.2f, {way, 0})));
    }
}

// --- The boss's defeat

void Choreography::battleAnimationSceneBossDefeat()
{
    ViewAnime& stage = _troupe.stage();
    stage.addEffect(kBossBeatenEffect, {0, 0}, kBossBeatenZ);
    stage.add(createFlash(kDefeatFlash, 0.2f, 0, 0.2f), kBossBeatenZ - 1);
    stage.charaStopAction(kEverybody);
    stage.setCharaMotion(kOwnMonsters, Stand, true);
    for (const Fighter& enemy : _troupe.enemies()) {
        enemy->changeMotion(motionsOf(*enemy.character).defeat);
        if (isLargeBoss(*enemy.character)) continue;
        enemy->setSpeedFactor(1.0f / 3);
        enemy->run(sequence(jumpBy(1, {80, 0}, 30), jumpBy(1, {40, 0}, 10)));
    }
}

// --- The rush

void Choreography::battleAnimationSceneHitRepeatedlyAction()
{
    _sparring.beginClash();
}

void Choreography::clash()
{
    _sparring.stepClash();
}

void Choreography::battleAnimationSceneHitRepeatedlyActionWin()
{
    _troupe.stage().charaStopAction(kEverybody);
    for (const Fighter& fighter : _troupe.fighters()) {
        fighter.isEnemy() ? loseClash(fighter) : fighter->changeMotion(Cheer);
    }
}

void Choreography::battleAnimationSceneHitRepeatedlyActionLose()
{
    _troupe.stage().charaStopAction(kEverybody);
    for (const Fighter& fighter : _troupe.fighters()) {
        fighter.isEnemy() ? fighter->changeMotion(Cheer) : loseClash(fighter);
    }
    _troupe.play(battle::kHero, Despair);
}
