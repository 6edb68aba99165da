#include "Classes/Battle/Rules/Buttons.h"

#include <algorithm>
#include <cmath>

namespace battle {
namespace {

constexpr float kHeroRestSteps = 150;  // after his special
constexpr int kChargeNoiseSteps = 10;

bool canPay(const Field& field, int cost)
{
    return toInt(field.currentCondition().gauge) >= cost;
}

void pay(Field& field, int cost)
{
    float& gauge = field.currentCondition().gauge;
    gauge = std::max(0.0f, gauge - static_cast<float>(priceOf(field, cost)));
}

void coolCount(_buttonState& button)
{
    if (button.cool > 0) --button.cool;
}

void chargeJudge(Field& field, int member)
{
    _buttonState& button = field.currentButtons()[member];
    const bool locked = button.lock > 0;
    if (locked) --button.lock;
    button.chargeReady =
        !locked && canPay(field, priceOf(field, field.getNowPartyTouchAction(member).chargeCost));
}

void touchAction(Field& field, int member)
{
    if (field.getNowPartyTouchAction(member).drinks) {
        field.throwing.set(member);
        field.tell(event::DrinkThrown{member});
    } else {
        field.attacking.set(member);
        field.tell(event::Attack{member});
    }
}

// Pays for a full charge, and lets the button rest.
void chargeAction(Field& field, int member)
{
    const SkillSums& skills = field.skills();
    const float heal =
        static_cast<float>(field.currentCondition().hpMax) * (skills.chargeHeal * 0.01f);
    field.addHp(Side::Party, heal);
    if (heal > 0) field.viewDamageNum({.value = toInt(heal), .side = Side::Party, .healing = true});

    _buttonState& button = field.currentButtons()[member];
    const float fatigue = field.currentAilments().coolScale(member);
    if (member == kHero) {
        // The factor for charging, not the one for resting, is meant to lengthen his lock.
        button.lock = toInt(skills.chargeTime * kHeroRestSteps * fatigue);
        button.cool = toInt(skills.coolFactor * kHeroRestSteps * fatigue);
    } else {
        const double steps = field.member(member).ultimate.coolSeconds * double{kStepsPerSecond};
        button.lock = button.cool = toInt(steps * skills.coolFactor * fatigue);
    }
    button.charge = 0;
    pay(field, field.getNowPartyTouchAction(member).chargeCost);
}

}  // namespace

float getGageStateBase(const Field& field, _GageState::Kind kind, int party)
{
    float product = 1;
    for (const _GageState& state : field.partyStatus[party].gaugeStates) {
        if (state.kind == kind) product *= state.value;
    }
    return product;
}

float getGageState(const Field& field, _GageState::Kind kind)
{
    return getGageStateBase(field, kind, field.currentParty());
}

bool getGageStateCheck(const Field& field, _GageState::Kind kind)
{
    return std::ranges::count(field.currentStatus().gaugeStates, kind, &_GageState::kind) > 0;
}

bool chargeBonus(const Field& field)
{
    return getGageStateCheck(field, _GageState::Cost) ||
           getGageStateCheck(field, _GageState::CoolTime);
}

int priceOf(const Field& field, int cost)
{
    return toInt(std::ceil(static_cast<float>(cost) * getGageState(field, _GageState::Cost)));
}

void buttonUpdate(Field& field)
{
    for (int member = 0; member < kMembers; ++member) {
        const TouchAction& action = field.getNowPartyTouchAction(member);
        _buttonState& button = field.currentButtons()[member];
        if (field.battleLayerActive) {
            field.currentAilments().AbnormalStateUpdating(member);
            // A tap needs the full cost in the gauge, even while an effect lets it spend less:
            // intended.
            button.tapReady = action.tapCost >= 1 && canPay(field, action.tapCost) &&
                              field.currentAilments().canAct(member);
        }
        coolCount(button);
        if (action.canBeHeld) chargeJudge(field, member);
    }
}

void releaseButton(Field& field, int member, int tapLimit)
{
    const TouchAction& action = field.getNowPartyTouchAction(member);
    _buttonState& button = field.currentButtons()[member];
    if (!field.battleLayerActive || !button.tapReady || button.cool > 0 || button.lock > 0 ||
        button.charge > tapLimit || !canPay(field, action.tapCost)) {
        return;
    }
    touchAction(field, member);
    pay(field, action.tapCost);
    button.cool =
        toInt(static_cast<float>(action.coolSteps) * getGageState(field, _GageState::CoolTime) *
              field.skills().coolFactor * field.currentAilments().coolScale(member));
    button.tapReady = false;
}

int chargeNeed(const Field& field, int member)
{
    return toInt(field.getNowPartyTouchAction(member).chargeSeconds * double{kStepsPerSecond} *
                 field.skills().chargeTime * field.currentAilments().chargeScale(member));
}

bool chargeUpdate(Field& field, int member)
{
    _buttonState& button = field.currentButtons()[member];
    const int need = chargeNeed(field, member);
    // Intended: while an effect makes everything free, taps go on, but nothing can be charged.
    if (!field.getNowPartyTouchAction(member).canBeHeld || !field.battleLayerActive ||
        !button.tapReady || !button.chargeReady || need < 1 ||
        getGageState(field, _GageState::Cost) == 0 ||
        field.currentAilments().has(member, Ailment::LongPalsy)) {
        return false;
    }
    if (member == kHero && button.charge == 0) field.tell(event::HeroCharges{});
    if (++button.charge % kChargeNoiseSteps == 0) field.play(Noise::Charging);
    if (button.charge < need) return false;

    chargeAction(field, member);
    return true;
}

bool invitesLongPush(const Field& field, int member)
{
    const _buttonState& button = field.currentButtons()[member];
    return field.battleLayerActive && button.chargeReady && button.tapReady && button.cool <= 0 &&
           button.lock <= 0 && !field.currentAilments().has(member, Ailment::LongPalsy);
}

}  // namespace battle
