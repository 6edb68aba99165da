#include "Classes/Battle/BattleGauges.h"

#include <algorithm>

#include "Classes/Battle/Rules/Buttons.h"
#include "Classes/Battle/Rules/Upkeep.h"

using namespace battle;

namespace {

constexpr int kLifeGaugeZ = 29;
constexpr int kPoisonShineStep = 10;  // of the colour, each step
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
    : _fight(fight), _field(fight.field()), _battleLayer(panel), _stage(stage)
{
    _battleLayer.showParty(_field.currentParty());
}

void BattleGauges::follow()
{
    ++_steps;
    followLives();
    const bool boosted = getGageState(_field, _GageState::Growth) > 1;
    _battleLayer.gauge().ardyGaugeShine(boosted && _steps / kGaugeBlinkSteps % 2 == 1);
    _battleLayer.gauge().viewArdyGauge(toInt(_field.currentCondition().gauge),
                                       toInt(_field.currentCondition().gaugeMax));
    for (int member = 0; member < kMembers; ++member) {
        _battleLayer.button(member).show(lookOf(member));
    }
}

// --- The life gauge

void BattleGauges::showLifeGauge()
{
    removeLifeGauge();
    // Where two parties meet enemies that act in cycles, the gauge shows the turn.
    const bool countsTurns = _field.hasTwoParties() && getEnemySkillMonster(_field.lineup);
    _lifeGauge = _stage.add(LifeGauge::create(lives(), fighting(), countsTurns), kLifeGaugeZ);
}

void BattleGauges::removeLifeGauge()
{
    _stage.remove(_lifeGauge.get());
}

void BattleGauges::switchParty()
{
    _battleLayer.showParty(_field.currentParty());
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
    return _field.currentParty() == 0 ? LifeGauge::Party : LifeGauge::SecondParty;
}

void BattleGauges::followLives()
{
    if (!_lifeGauge) return;
    const auto showPoison = [this](LifeGauge::Owner owner, const BattleCommonStatus& status) {
        _lifeGauge->setPoisonFlag(status.poison.on, owner);
        if (!status.poison.on) return _lifeGauge->gaugeReset(owner);
        _lifeGauge->poisonGaugeShine(kPoisonShineStep, owner);
    };
    showPoison(LifeGauge::Party, _field.partyStatus[0]);
    showPoison(LifeGauge::SecondParty, _field.partyStatus[1]);
    showPoison(LifeGauge::Enemy, _field.enemyStatus);
    _lifeGauge->setFireFlag(_field.currentStatus().burning, LifeGauge::Enemy);
    _lifeGauge->setFireFlag(_field.enemyStatus.burning, LifeGauge::Party);
    _lifeGauge->setBlindFlg(_field.currentAilments().has(kHero, Ailment::Blind));
    _lifeGauge->viewLifeGauge(lives(), enemyTurn(_field));
}

// --- The buttons

MemberButton::Look BattleGauges::lookOf(int member) const
{
    const _buttonState& button = _field.currentButtons()[member];
    const TouchAction& action = _field.getNowPartyTouchAction(member);
    const bool works = _fight.state() == State::BattleMain && _field.battleLayerActive;
    MemberButton::Look look{
        .tapCost = priceOf(_field, action.tapCost),
        .chargeCost = priceOf(_field, action.chargeCost),
        .masked = button.tapReady && _fight.state() != State::Special
                      ? share(button.cool, _field.lineup.buttonCoolSteps)
                      : 1,
        .charged = share(button.charge, chargeNeed(_field, member)),
        .pressed = member == _fight.selectedButton(),
        .invitesLongPush = works && invitesLongPush(_field, member),
        .cannotAct = !_field.currentAilments().canAct(member),
        .glow = _field.member(member).present ? glow() : MemberButton::Glow::None,
    };
    for (int mark = 0; mark < MemberButton::kMarks; ++mark) {
        look.marks[mark] = _field.currentAilments().has(member, kMarkedAilments[mark]);
    }
    return look;
}

// The buttons' glow blinks while costs are lowered or cool times changed; with both, in turns.
MemberButton::Glow BattleGauges::glow() const
{
    using enum MemberButton::Glow;
    const int phase = _steps / kGlowSteps % 4;
    if (phase % 2 == 0 || !chargeBonus(_field)) return None;
    const bool cheaper = getGageState(_field, _GageState::Cost) < 1;
    const bool quicker = getGageState(_field, _GageState::CoolTime) < 1;
    return cheaper && (!quicker || phase == 1) ? Cost : CoolTime;
}
