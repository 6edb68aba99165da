#include "Classes/Battle/BattleGauges.h"

#include <algorithm>

#include "Classes/Battle/Rules/Buttons.h"
#include "Classes/Battle/Rules/Upkeep.h"

using namespace battle;

namespace {

constexpr int kLifeGaugeZ = 29;
constexpr int kPoisonShineStep = 10;
constexpr int kGaugeBlinkSteps = 20;
constexpr int kGlowSteps = 25;

// In the order of MemberButton::Mark.
constexpr Ailment kMarkedAilments[] = {Ailment::Palsy, Ailment::LongPalsy, Ailment::Fatigue,
                                       Ailment::Faintness, Ailment::Despair};

float share(int part, int whole)
{
    return static_cast<float>(part) / static_cast<float>(std::max(whole, 1));
}

}  // namespace

BattleGauges::BattleGauges(const Fight& fight, BattlePanel& panel, ViewAnime& stage)
    : _fight(fight), _field(fight.field()), _panel(panel), _stage(stage)
{
    _panel.showParty(_field.current());
}

void BattleGauges::follow()
{
    ++_steps;
    followLives();
    const bool boosted = getGageState(_field, _GageState::Growth) > 1;
    _panel.gauge().ardyGaugeShine(boosted && _steps / kGaugeBlinkSteps % 2 == 1);
    _panel.gauge().viewArdyGauge(toInt(_field.life().gauge), toInt(_field.life().gaugeMax));
    for (int member = 0; member < kMembers; ++member) {
        _panel.button(member).show(lookOf(member));
    }
}

// --- The life gauge

void BattleGauges::showLifeGauge()
{
    removeLifeGauge();
    // Where enemies act in cycles, the player is shown the turn that these count.
    const bool countsTurns = _field.hasTwoParties() && getEnemySkillMonster(_field.lineup);
    _lifeGauge = _stage.add(LifeGauge::create(lives(), fighting(), countsTurns), kLifeGaugeZ);
}

void BattleGauges::removeLifeGauge()
{
    _stage.remove(_lifeGauge.get());
}

void BattleGauges::switchParty()
{
    _panel.showParty(_field.current());
    if (_lifeGauge) _lifeGauge->switchPlayerLifeGauge(fighting());
}

bool BattleGauges::isSwitching() const
{
    return _lifeGauge && !_lifeGauge->checkSwitchPlayerLifeGaugeEnd();
}

LifeGauge::Lives BattleGauges::lives() const
{
    const BattleCondition& condition = _field.condition;
    const auto& [first, second] = condition.partyCondition;
    return {{{first.hp, first.hpMax},
             {second.hp, second.hpMax},
             {condition.enemyHp, condition.enemyHpMax}}};
}

LifeGauge::Owner BattleGauges::fighting() const
{
    return _field.current() == 0 ? LifeGauge::Party : LifeGauge::SecondParty;
}

void BattleGauges::followLives()
{
    if (!_lifeGauge) return;
    const auto showPoison = [this](LifeGauge::Owner owner, const BattleCommonStatus& status) {
        _lifeGauge->setPoisonFlag(status.poison.on, owner);
        if (!status.poison.on) return _lifeGauge->gaugeReset(owner);
        _lifeGauge->poisonGaugeShine(kPoisonShineStep, owner);
    };
    showPoison(LifeGauge::Party, _field.parties[0].status);
    showPoison(LifeGauge::SecondParty, _field.parties[1].status);
    showPoison(LifeGauge::Enemy, _field.enemy);
    _lifeGauge->setFireFlag(_field.status().burning, LifeGauge::Enemy);
    _lifeGauge->setFireFlag(_field.enemy.burning, LifeGauge::Party);
    _lifeGauge->setBlindFlg(_field.ailments().has(kHero, Ailment::Blind));
    _lifeGauge->viewLifeGauge(lives(), enemyTurn(_field));
}

// --- The buttons

MemberButton::Look BattleGauges::lookOf(int member) const
{
    const _buttonState& button = _field.button(member);
    const TouchAction& action = _field.member(member).action;
    const bool works = _fight.state() == State::BattleMain && _field.battleLayerActive;
    MemberButton::Look look{
        .tapCost = priceOf(_field, action.tapCost),
        .chargeCost = priceOf(_field, action.chargeCost),
        .masked = works && button.tapReady ? share(button.cool, _field.lineup.buttonCoolSteps) : 1,
        .charged = share(button.charge, chargeNeed(_field, member)),
        .pressed = member == _fight.selectedButton(),
        .invitesLongPush = works && invitesLongPush(_field, member),
        .cannotAct = !_field.ailments().canAct(member),
        .glow = _field.member(member).present ? glow() : MemberButton::Glow::None,
    };
    for (int mark = 0; mark < MemberButton::kMarks; ++mark) {
        look.marks[mark] = _field.ailments().has(member, kMarkedAilments[mark]);
    }
    return look;
}

// Blinks while costs are lowered or cool times changed; with both, in turns.
MemberButton::Glow BattleGauges::glow() const
{
    using enum MemberButton::Glow;
    const bool cheaper = getGageState(_field, _GageState::Cost) < 1;
    const bool quicker = getGageStateCheck(_field, _GageState::CoolTime);
    const int phase = _steps / kGlowSteps % 4;
    if (phase % 2 == 0 || (!cheaper && !quicker)) return None;
    return cheaper && (!quicker || phase == 1) ? Cost : CoolTime;
}
