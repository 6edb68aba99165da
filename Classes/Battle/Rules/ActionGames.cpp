// The two games that the battle stages by itself: dodging a boss's special, and the rush.

#include <algorithm>

#include "Classes/Battle/Rules/Blows.h"
#include "Classes/Battle/Rules/Fight.h"

namespace battle {
namespace {

constexpr int kDodgeSteps = 30;

constexpr float kRushCutInSeconds = 0.9f;
constexpr float kRushFull = 100;
constexpr float kRushStart = 50;
constexpr float kRushTap = 10;
constexpr double kRushDrain = kRushStart / 60.0;  // each step: without a tap the gauge lasts 2 s

}  // namespace

std::optional<ActionGame> Fight::actionGame() const
{
    if (_state == State::BossSpecial && _dodge.bossSpecialWindow > 0) {
        return ActionGame{ActionGame::Dodge,
                          static_cast<float>(_dodge.bossSpecialWindow) / kDodgeSteps};
    }
    if (_rush.phase == Rush::Game)
        return ActionGame{ActionGame::Rush, _rush.rapidHitGauge / kRushFull};
    return std::nullopt;
}

void Fight::tapActionGame()
{
    if (!actionGame()) return;
    if (_state == State::BossSpecial) {
        _dodge.dodged = true;
        _dodge.bossSpecialWindow = 0;
    } else {
        _rush.rapidHitGauge = std::min(_rush.rapidHitGauge + kRushTap, kRushFull);
    }
}

// --- A boss's special

void Fight::battleSceneBossSpecial(bool firstStep, const Signals& signals)
{
    if (firstStep) {
        slideOff();
        _dodge.bossSpecialWindow = kDodgeSteps;
        playScene({.scene = Animation::BossSpecial,
                   .attacker = kFirstEnemySlot + _dodge.blow.place,
                   .specialType = _dodge.blow.motion});
        _field.play(Noise::BossSpecial);
        return _field.tell(event::SpeedUp{false});
    }

    // The exchange goes on and may fell the enemy. A fallen party is judged after the scene.
    battleDamageProc(_field, signals.striking);
    if (_field.victoryDecision() == Outcome::Won || (_dodge.landed && signals.sceneDone)) {
        _field.tell(event::SpeedUp{true});
        if (!settle(_field.victoryDecision())) enter(State::BattleRestart);
        return;
    }

    if (_dodge.bossSpecialWindow > 0 && --_dodge.bossSpecialWindow == 0) {
        _dodge.dodged = _field.isLucky(_field.skills().bossDodgeChance);
    }
    if (signals.sceneDone) landBossSpecial();
}

void Fight::landBossSpecial()
{
    _dodge.bossSpecialWindow = 0;
    _dodge.landed = true;
    if (!_dodge.dodged) {
        const int damage = BossSpecials::damageOf(_field, _dodge.blow);
        _field.addHp(Side::Party, -damage);
        _field.viewDamageNum({damage, Side::Party});
    }
    _field.tell(event::ActionGameResult{_dodge.dodged ? event::ActionResult::Dodged
                                                      : event::ActionResult::Struck});
    playScene({.scene = Animation::BossSpecialEnd,
               .down = _field.currentCondition().hp <= 0,
               .guarded = _dodge.dodged,
               .attacker = kFirstEnemySlot + _dodge.blow.place,
               .specialType = _dodge.blow.motion});
}

// --- The rush

// Returns whether the rush starts now.
bool Fight::rollActionUpdate() const
{
    if (_rush.phase != Rush::Armed) return false;
    const BattleCondition& condition = _field.condition;
    const float percent =
        static_cast<float>(condition.enemyHp) / static_cast<float>(condition.enemyHpMax) * 100;
    return static_cast<float>(_rush.rollDelay) > percent;
}

void Fight::battleSceneHitRepeatedlyAction(bool firstStep, const Signals& signals)
{
    if (firstStep) {
        slideOff();
        _rush = {.phase = Rush::CutIn, .rapidHitGauge = kRushStart};
        _rush.cutIn.start(kRushCutInSeconds);
        playScene({Animation::HitRepeatedlyAction});
        _field.tell(event::RushCutIn{});
        _field.tell(event::SpeedUp{false});
        _field.play(Noise::Rush);
    } else if (_rush.cutIn.step()) {
        _rush.phase = Rush::Game;
    } else if (_rush.phase == Rush::Game) {
        stepRush();
    } else if (_rush.phase == Rush::Result && signals.sceneDone) {
        _rush.phase = Rush::Done;
        enter(State::BattleRestart);
    }
}

void Fight::stepRush()
{
    if (_rush.rapidHitGauge >= kRushFull) return hitRepeatedSuccess();
    if (_rush.rapidHitGauge <= 0) {
        return _field.isLucky(_field.skills().rushChance) ? hitRepeatedSuccess()
                                                          : hitRepeatedFailure();
    }
    _rush.rapidHitGauge = std::max(0.0f, static_cast<float>(_rush.rapidHitGauge - kRushDrain));
}

void Fight::hitRepeatedSuccess()
{
    const float damage = getBattleTotalDamege(_field) * 2 * _field.skills().rushPower;
    _field.addHp(Side::Enemy, -damage);
    endRush(Animation::HitRepeatedlyActionWin, event::ActionResult::RushWon);
}

void Fight::hitRepeatedFailure()
{
    const int attack = toInt(getEnemyTotalAtk(_field) * 2.0);
    _field.addHp(Side::Party, -afterPartySkills(_field, attack));
    _field.viewDamageNum({attack, Side::Party});  // what the skills take off isn't shown: intended
    endRush(Animation::HitRepeatedlyActionLose, event::ActionResult::RushLost);
}

// A party that has fallen while the other stands is replaced once the exchange goes on.
void Fight::endRush(Animation scene, event::ActionResult result)
{
    _field.tell(event::ActionGameResult{result});
    _field.tell(event::SpeedUp{true});
    const Outcome outcome = _field.victoryDecision();
    const bool decided = outcome != Outcome::PartyFallen && settle(outcome);
    _rush.phase = decided ? Rush::Done : Rush::Result;
    if (!decided) playScene({scene});
}

}  // namespace battle
