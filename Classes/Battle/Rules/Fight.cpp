#include "Classes/Battle/Rules/Fight.h"

#include <algorithm>
#include <utility>

#include "Classes/Battle/Rules/Ailments.h"
#include "Classes/Battle/Rules/Blows.h"
#include "Classes/Battle/Rules/Buttons.h"
#include "Classes/Battle/Rules/Preparation.h"
#include "Classes/Battle/Rules/Upkeep.h"

namespace battle {
namespace {

constexpr int kTapLimit = 3;             // steps of charge; twice as many at double speed
constexpr int kRushChance = 100;         // of 1000 stages
constexpr int kMostResumed = 1'000'000;  // of the party's changes, and of the enemy's hits

}  // namespace

Fight::Fight(Lineup lineup, Draw draw) : _field(std::move(lineup), std::move(draw))
{
    battleFeeldSkillReflection(_field);
    battleDataInit(_field);
    partyStatusInit(_field);
}

void Fight::resume(const BattleCondition& condition, const EnemyCounters& counters)
{
    _field.condition = condition;
    _field.counters = counters;
    _enemyHpLoaded = condition.enemyHp > 0;
    // The save is a plain file, and may say anything.
    for (std::int32_t* const count :
         {&_field.condition.memberChangeCount, &_field.counters.hitCount}) {
        *count = std::clamp(*count, 0, kMostResumed);
    }
    _field.condition.currentParty = _field.hasTwoParties() && condition.currentParty != 0;
    if (!_field.hasTwoParties()) _field.otherCondition() = {};
}

// --- From stage to stage

void Fight::beginStage(int index)
{
    // The last stage's end may have cut a throw short that has been paid for.
    drinkReflect(_field, _field.throwing, _field.beanSteps > 0);
    prepareEnemy(_field, _field.lineup.stages.at(index), std::exchange(_enemyHpLoaded, false));
    _state = State::StageInit;
    _enemyDownByBean = false;
    _bossSpecials = {};
    _rush = {};
    if (_field.draw(1, 1000) <= kRushChance) {
        _rush = {.phase = Rush::Armed, .rollDelay = _field.draw(30, 90)};
    }
}

void Fight::start()
{
    enter(State::BattleMain);
}

void Fight::endStage()
{
    _field.currentAilments().AbnormalDataUpdateBattleWin();
    specialDeleteEnemy(_field);
    _field.enemyStatus = {};
    if (_field.stage.bossKind != BossKind::None) return;

    const float heal =
        static_cast<float>(_field.currentCondition().hpMax) * _field.skills().victoryHeal / 100;
    _field.addHp(Side::Party, heal);
    if (heal > 0)
        _field.viewDamageNum({.value = toInt(heal), .side = Side::Party, .healing = true});
    _field.counters = {};
    _field.previousAction = 0;
    _field.skipNextCount = false;
}

bool Fight::fall()
{
    specialDelete(_field);
    const SkillSums& skills = _field.skills();
    const bool bySkill = _field.isLucky(skills.reviveChance);
    _reviveRatio = bySkill ? std::min(skills.reviveRatio, 1.0f) : 1;
    return bySkill;
}

void Fight::cure()
{
    ubNormalReset(_field);
}

void Fight::revive()
{
    // A party that rose without hit points would fall again at once.
    _field.setHp(Side::Party, std::max(1.0, 1.0 * _field.currentCondition().hpMax * _reviveRatio));
    _field.otherCondition().hp = _field.otherCondition().hpMax;
}

void Fight::restart()
{
    enter(State::BattleRestart);
}

// --- A step

Events Fight::step(const Signals& signals)
{
    // A hit that comes during an interruption lands once the fight goes on.
    _field.hasHit |= signals.hasHit & _field.attacking;
    _beanHit |= signals.beanHit;
    _speedUp = signals.speedUp;

    if (isFighting(_state)) {
        _changePause.step();
        if (_enemyEffect.step()) enemyEffectEnd(_field, _enemyAction);
        runState(std::exchange(_stateEntered, false), signals);
    }
    drinkReflect(_field, signals.drinkLanded, signals.healingBeanLanded);
    return std::exchange(_field.events, {});
}

void Fight::enter(State state)
{
    _state = state;
    _stateEntered = true;
}

void Fight::runState(bool firstStep, const Signals& signals)
{
    switch (_state) {
        case State::BattleRestart:
            return battleSceneBattleRestart(firstStep, signals);
        case State::BattleMain:
            return firstStep ? beginMain() : battleSceneBattleMain(signals);
        case State::SpecialEnd:
            return battleSceneSpecialEnd(firstStep, signals);
        case State::BossSpecial:
            return battleSceneBossSpecial(firstStep, signals);
        case State::Special:
            return battleSceneSpecial(signals);
        case State::HitRepeatedlyAction:
            return battleSceneHitRepeatedlyAction(firstStep, signals);
        case State::MemberChange:
            return battleSceneMemberChange(firstStep, signals);
        default:
            return;
    }
}

void Fight::battleSceneBattleRestart(bool firstStep, const Signals& signals)
{
    if (!firstStep && !signals.sceneDone) return;
    _field.tell(event::StopActions{});
    if (!firstStep) return enter(State::BattleMain);

    // The scene before may have cut attacks and throws short. What has been paid for still takes
    // effect, but a confused member's blow against the own side is over.
    _field.attacking &= ~_field.currentAilments().having(Ailment::Chaos);
    _field.hasHit |= _field.attacking;
    drinkReflect(_field, _field.throwing, false);
    playScene({Animation::BattleRestart});
}

void Fight::beginMain()
{
    playScene({Animation::BattleMain});
    _field.battleLayerActive = true;
    _field.beanSteps = 0;
    _beanHit = false;
}

void Fight::battleSceneBattleMain(const Signals& signals)
{
    gageProportionUpdate(_field);
    battleDamageProc(_field, signals.striking);
    if (settle(_field.victoryDecision())) return;

    buttonUpdate(_field);
    lookForInterruption();
    if (_state == State::BattleMain && activeSpecialDamage(_field) &&
        settle(_field.victoryDecision())) {
        return;
    }
    if (_state == State::BattleMain && _field.beanSteps > 0) ardySpecialUpdate();

    increaseArdyGauge(_field);
    limitTimeUpdate(_field);
    if (_field.otherCondition().hp > 0) technicalUpdate(_field);
}

// The first interruption that is due stops the exchange; the others come when the fight goes on.
void Fight::lookForInterruption()
{
    if (_selected != kNobody && chargeUpdate(_field, _selected)) return fire(_selected);
    if (!_enemyEffect.isRunning()) {
        if (auto action = enemySkillProc(_field, _enemyAction.place)) {
            return startEnemyAction(std::move(*action));
        }
    }
    if (_field.beanSteps > 0) return;  // the other scenes would cut the hero's throw short
    if (rollActionUpdate()) return enter(State::HitRepeatedlyAction);
    if (const auto blow = _bossSpecials.bossSpecialCheck(_field)) {
        _dodge = {.blow = *blow};
        enter(State::BossSpecial);
    }
}

void Fight::ardySpecialUpdate()
{
    if (std::exchange(_beanHit, false)) return enter(State::SpecialEnd);
    // A throw that was cut short never lands, and must not leave the buttons dead.
    if (--_field.beanSteps == 0) _field.battleLayerActive = true;
}

// Returns whether the outcome has ended the present state.
bool Fight::settle(Outcome outcome)
{
    if (outcome == Outcome::GoesOn) return false;
    if (outcome == Outcome::PartyFallen) {
        memberChangeForcing();
        return true;
    }

    if (outcome == Outcome::Won && !_enemyDownByBean) {
        _field.tell(event::StopActions{});
        playScene({Animation::None});
    }
    slideOff();
    _enemyEffect.cancel();
    _field.currentStatus().burning = false;
    _field.battleLayerActive = false;
    _field.attacking = _field.hasHit = {};
    enter(outcome == Outcome::Won ? State::BattleWin : State::GameOver);
    return true;
}

// --- Two parties

bool Fight::canChangeParty() const
{
    return _state == State::BattleMain && !_stateEntered && _field.otherCondition().hp > 0 &&
           !_field.changeLocked && !_changePause.isRunning() && _field.beanSteps == 0;
}

void Fight::senderMemberChangeStart()
{
    if (!canChangeParty()) return;
    _field.play(Noise::Accept);
    _previousState = State::BattleMain;
    _forcedMemberChange = false;
    enter(State::MemberChange);
}

// Only BattleMain can be resumed after the change. A bean in the air is lost with the hero's
// motion.
void Fight::memberChangeForcing()
{
    _field.play(Noise::Accept);
    _previousState = _state == State::BattleMain ? State::BattleMain : State::BattleRestart;
    _forcedMemberChange = _state == State::BattleMain && _field.beanSteps == 0;
    enter(State::MemberChange);
}

void Fight::battleSceneMemberChange(bool firstStep, const Signals& signals)
{
    if (firstStep) {
        slideOff();
        _field.changeLocked = true;
        _field.changeLockSteps = 0;
        _field.attacking = _field.hasHit = {};
        drinkReflect(_field, _field.throwing, false);
        partyChange();
        playScene({.scene = Animation::MemberChange,
                   .skipped = _field.currentAilments().having(Ailment::BlownAway)});
    } else if (signals.sceneDone) {
        _state = _previousState;
        _stateEntered = !_forcedMemberChange;
    }
}

void Fight::partyChange()
{
    _abnormalData& leaving = _field.currentAilments();
    _field.currentStatus().burning = false;
    _field.condition.currentParty = static_cast<std::uint8_t>(1 - _field.currentParty());
    ++_field.condition.memberChangeCount;
    _field.currentAilments().AbnormalDataInheriting(leaving);
    _field.tell(event::PartyChanged{});
}

// --- Fingers

void Fight::press(int member)
{
    if (_state != State::BattleMain || _selected != kNobody) return;
    if (_field.currentButtons()[member].cool <= 0) _selected = member;
}

void Fight::release()
{
    if (_selected != kNobody && _state == State::BattleMain) {
        releaseButton(_field, _selected, _speedUp ? 2 * kTapLimit : kTapLimit);
    }
    slideOff();
}

void Fight::slideOff()
{
    if (_selected != kNobody) _field.currentButtons()[_selected].charge = 0;
    _selected = kNobody;
}

void Fight::tap()
{
    if (!timingGame()) return tapActionGame();
    if (_special.phase != Special::Game) return;
    _timingGame.tap();
    _field.tell(event::TimingGameTapped{});
}

// --- Debugging

void Fight::debugEnemyKill()
{
    if (_state != State::MemberChange) _field.setHp(Side::Enemy, 0);
}

void Fight::debugPlayerKill()
{
    if (_state != State::MemberChange) _field.setHp(Side::Party, 0);
}

}  // namespace battle
