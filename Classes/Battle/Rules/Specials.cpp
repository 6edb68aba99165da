// The state Special, in which the exchange stands still for an enemy's action, a member's ultimate
// skill or the hero's timing game; and the landing of the hero's bean.

#include <utility>

#include "Classes/Battle/Rules/Blows.h"
#include "Classes/Battle/Rules/Fight.h"
#include "Classes/Battle/Rules/Ultimates.h"

namespace battle {
namespace {

constexpr int kOpeningSteps = 20;

// After the opening, enemy actions and ultimate skills count through these steps.
constexpr int kBalloonFrom = 30;
constexpr int kAvatarSkillFrom = 45;
constexpr int kCutInEndsAt = 50;
constexpr int kReadyAt = 55;
constexpr int kEffectAt = 60;
constexpr int kHurriedOnTo = 120;
constexpr int kOverAt = 130;

enum CutInKind { kBalloon = 1, kFullCutIn };

constexpr float kBetweenPresentationsSeconds = 0.5f;
constexpr float kChangePauseSeconds = 0.5f;
constexpr float kFlashSeconds = 0.1f;
constexpr float kPerfectSeconds = 1;
constexpr float kResultSeconds = 1.5f;

constexpr int kBeanSteps = 160;  // the longest wait for the bean's landing

Noise noiseOf(TimingGame::Judgement judgement)
{
    constexpr std::array kNoises{Noise::Perfect, Noise::Good, Noise::Poor, Noise::Miss};
    return kNoises[static_cast<int>(judgement) - 1];
}

}  // namespace

void Fight::specialButton(Special::Kind kind, int user)
{
    _field.play(Noise::Accept);
    _field.battleLayerActive = false;
    _special = {.kind = kind, .user = user};
    enter(State::Special);
}

void Fight::fire(int member)
{
    const bool hasUltimate = member != kHero || _field.member(kHero).ultimate.id != 0;
    _field.tell(event::Fired{member});
    if (member == kHero) _field.tell(event::SpeedUp{false});
    specialButton(hasUltimate ? Special::Ultimate : Special::Hero, member);
}

void Fight::startEnemyAction(EnemyAction action)
{
    _enemyAction = std::move(action);
    const int slot = kFirstEnemySlot + _enemyAction.place;
    _field.tell(event::Fired{slot});
    specialButton(Special::EnemyAction, slot);
}

void Fight::battleSceneSpecial(const Signals& signals)
{
    switch (_special.kind) {
        case Special::EnemyAction:
            return enemySpecial();
        case Special::Ultimate:
            return ultraSpecial();
        case Special::Hero:
            return normalTypeSpecial(signals);
    }
}

// The main state goes on without its first step, which would forget a bean in the air.
void Fight::returnToMain()
{
    _state = State::BattleMain;
    _changePause.start(kChangePauseSeconds);
}

// --- An enemy's action

void Fight::enemySpecial()
{
    const int counter = ++_special.counter;
    if (_special.phase == Special::Opening) {
        if (counter == kOpeningSteps) openEnemyCutIn();
    } else if (counter == kCutInEndsAt) {
        const bool full = _enemyAction.data.cutIn == kFullCutIn;
        _field.tell(event::CutInEnds{full ? event::CutInEnds::Enemy : event::CutInEnds::Balloon});
    } else if (counter == kReadyAt) {
        _field.tell(event::GetReady{.enemiesToo = true});
    } else if (counter == kEffectAt) {
        enemyEffectStart();
    } else if (counter >= kOverAt) {
        _field.battleLayerActive = true;
        if (_field.currentButtons()[kHero].charge > 0) _field.tell(event::HeroCharges{});
        returnToMain();
    }
}

void Fight::openEnemyCutIn()
{
    const _ActionData& action = _enemyAction.data;
    _special.phase = Special::CutIn;
    if (action.cutIn == kBalloon) {
        _special.counter = kBalloonFrom;
        _field.tell(event::AllStand{});
        _field.tell(event::EnemyBalloon{_special.user, action.id});
    } else if (action.cutIn == kFullCutIn) {
        _special.counter = 0;
        _field.tell(event::EnemyCutIn{action.cutInParameter, action.id});
    } else {
        _special.counter = kEffectAt - 1;
    }
}

void Fight::enemyEffectStart()
{
    const _ActionData& action = _enemyAction.data;
    const int kind = _field.enemyStatus.charging ? Presentation::kChargedBlow : action.presentation;
    const PresentationTimes times = timesOf(kind);
    if (times.known) {
        _field.tell(
            event::Present{{Side::Enemy, kind, action.targets, _special.user, _notedPresentation}});
    } else {
        _special.counter = kOverAt;
    }
    _field.currentStatus().burning = kind == kFirePresentation;
    if (times.effect > 0) return _enemyEffect.start(times.effect);
    enemyEffectEnd(_field, _enemyAction);
}

// --- An ultimate skill

void Fight::ultraSpecial()
{
    const bool ofAvatar = _special.user == kHero;
    const Member& user = _field.member(_special.user);
    if (_special.delay.step()) _special.betweenPresentations ? effectStart() : effectEndCheck();

    const int counter = ++_special.counter;
    if (_special.phase == Special::Opening) {
        if (counter == 1) _field.tell(event::HeroCheers{});
        if (counter < kOpeningSteps) return;
        _special.phase = Special::CutIn;
        _special.counter = ofAvatar ? kAvatarSkillFrom : 0;
        if (ofAvatar) return;
        _field.tell(
            event::UltraCutIn{user.ultimate.effects[0].kind, user.monsterId, user.ultimate.id});
    } else if (counter == kCutInEndsAt && !ofAvatar) {
        _field.tell(event::CutInEnds{event::CutInEnds::Ultra});
    } else if (counter == kReadyAt) {
        _field.tell(event::GetReady{.enemiesToo = false});
    } else if (counter == kEffectAt) {
        effectStart();
    } else if (counter >= kOverAt && _special.effectDone) {
        if (ofAvatar) {
            _special = {.kind = Special::Hero};
            return;
        }
        _field.battleLayerActive = true;
        returnToMain();
    }
}

void Fight::effectStart()
{
    const _UrSkillData& skill = _field.member(_special.user).ultimate;
    const std::size_t index = _special.presentation;
    const int kind = index < skill.presentation.size() ? skill.presentation[index] : 0;
    const int tribe = skill.effects[index == 0 ? 0 : 1].tribe;
    const PresentationTimes times = timesOf(kind);

    _notedPresentation = kind;
    _special.betweenPresentations = false;
    if (times.known) _field.tell(event::Present{{Side::Party, kind, tribe, _special.user, kind}});
    if (kind == kFirePresentation) _field.enemyStatus.burning = true;
    if (times.effect > 0) return _special.delay.start(times.effect);
    effectEndCheck();
}

void Fight::effectEndCheck()
{
    const _UrSkillData& skill = _field.member(_special.user).ultimate;
    if (++_special.presentation < skill.presentation.size()) {
        _special.betweenPresentations = true;
        return _special.delay.start(kBetweenPresentationsSeconds);
    }
    effectEnd(_field, _special.user);
    _special.effectDone = true;
    if (shortensCoolTimes(skill)) _special.counter = kHurriedOnTo;
}

// --- The hero's special

const TimingGame* Fight::timingGame() const
{
    const bool runs = _state == State::Special && _special.phase >= Special::Flash;
    return runs ? &_timingGame : nullptr;
}

void Fight::normalTypeSpecial(const Signals& signals)
{
    const bool due = _special.delay.step();
    switch (_special.phase) {
        case Special::Opening:
            if (_special.counter == 0) _field.tell(event::HeroCheers{});
            if (++_special.counter < kOpeningSteps) return;
            _special.phase = Special::CutIn;
            return _field.tell(event::SpecialCutIn{});
        case Special::CutIn:
            if (!signals.cutInInPlace) return;
            _timingGame = TimingGame(_field.lineup.hero.easierTiming);
            _special.phase = Special::Flash;
            _special.delay.start(kFlashSeconds);
            return _field.tell(event::Flash{});
        case Special::Flash:
            if (due) _special.phase = Special::Game;
            return;
        case Special::Game:
            return stepTimingGame();
        case Special::Result:
            if (!due) return;
            _special.phase = Special::Fading;
            _special.delay.start(kFlashSeconds);
            return _field.tell(event::Flash{});
        case Special::Fading:
            if (due) throwBean();
            return;
    }
}

void Fight::stepTimingGame()
{
    const auto& results = _timingGame.results();
    const int judgedBefore = static_cast<int>(results.size());
    _timingGame.step(_field.draw);
    for (int index = judgedBefore; index < std::ssize(results); ++index) {
        _field.play(noiseOf(results[index]));
        _field.tell(event::Judged{results[index], index});
    }
    if (!_timingGame.isOver()) return;

    _field.specialScore = _timingGame.score();
    const bool perfect = _field.specialScore == TimingGame::kPerfectScore;
    if (perfect) {
        _field.play(Noise::AllPerfect);
        _field.tell(event::AllPerfect{});
    }
    _special.phase = Special::Result;
    _special.delay.start(perfect ? kPerfectSeconds : kResultSeconds);
}

// The buttons stay dead until the bean has landed.
void Fight::throwBean()
{
    const bool heals = _field.lineup.hero.beanHeals;
    _field.tell(event::CutInEnds{event::CutInEnds::Special});
    _field.tell(event::BeanThrown{heals});
    _field.tell(event::SpeedUp{true});
    _field.beanSteps = kBeanSteps;
    _beanHit = false;
    if (heals) _field.throwing.set(kHero);
    returnToMain();
}

void Fight::battleSceneSpecialEnd(bool firstStep, const Signals& signals)
{
    if (!firstStep) {
        if (!signals.sceneDone) return;
        if (!_enemyDownByBean) return enter(State::BattleRestart);
        _field.tell(event::StopActions{.enemiesOnly = true});
        playScene({Animation::None});
        settle(Outcome::Won);
        return;
    }

    const int damage = getSpecialDamege(_field, std::exchange(_field.specialScore, 0));
    _field.tell(event::StopActions{});
    _field.play(Noise::Bean);
    _field.addHp(Side::Enemy, -1.0 * damage);
    _field.viewDamageNum({damage, Side::Enemy});
    _field.beanSteps = 0;

    // The blast throws ordinary enemies over, while a boss has a fall of its own.
    const Outcome outcome = _field.victoryDecision();
    _enemyDownByBean = outcome == Outcome::Won && _field.stage.bossKind == BossKind::None;
    if (!_enemyDownByBean && settle(outcome)) return;
    playScene({.scene = Animation::SpecialEnd, .down = _enemyDownByBean});
}

}  // namespace battle
