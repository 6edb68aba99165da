#include "Classes/Battle/Rules/Upkeep.h"

#include <algorithm>
#include <cmath>

#include "Classes/Battle/Rules/Blows.h"
#include "Classes/Battle/Rules/Buttons.h"

namespace battle {
namespace {

constexpr float kGaugePointsPerSecond = 1.3846154f;
constexpr float kGaugeStageBonus = 1.5f;

constexpr float kMonsterDrinkShare = 0.2f;
constexpr float kHeroDrinkShare = 0.5f;
constexpr int kPartyPlaces = 4;
constexpr std::array kBeanHealFactors{0.8f, 1.0f, 1.1f, 1.3f, 1.5f, 2.0f};  // by grade

template <class Effect>
void age(std::vector<Effect>& effects)
{
    for (Effect& effect : effects) {
        effect.step();
    }
    std::erase_if(effects, [](const Effect& effect) { return !effect.on; });
}

void tickPoison(Field& field, Side side, const Ticking& poison)
{
    if (!poison.ticks()) return;
    field.addHp(side, -poison.value);
    field.viewDamageNum({toInt(poison.value), side});
}

// The effects of the party that waits run out too, but without a tick.
void agePartyEffects(Field& field, int party)
{
    _PartyStatus& status = field.partyStatus[party];
    for (Timed* const effect :
         std::initializer_list<Timed*>{&status.regeneration, &status.poison, &status.guard,
                                       &status.slow, &status.ailmentGuard, &status.reflection}) {
        effect->step();
    }

    age(status.attackUps);
    age(status.attackDowns);
    age(status.drinkFactors);
    if (party != field.currentParty()) return;

    if (status.regeneration.ticks()) {
        const int amount = toInt(status.regeneration.value);
        field.addHp(Side::Party, amount);
        field.viewDamageNum({.value = amount, .side = Side::Party, .healing = true});
    }
    tickPoison(field, Side::Party, status.poison);
}

void gageStateUpdate(Field& field)
{
    for (_PartyStatus& status : field.partyStatus) {
        age(status.gaugeStates);
    }
}

void healItem(Field& field, int member, bool bean)
{
    field.play(Noise::Heal);
    if (field.currentCondition().hp <= 0) return;

    const int amount = healOf(field, member, bean);
    const bool cursed = field.currentAilments().has(member, Ailment::Curse);
    field.addHp(Side::Party, cursed ? -amount : amount);
    field.viewDamageNum({.value = amount, .side = Side::Party, .healing = !cursed});
}

}  // namespace

void increaseArdyGauge(Field& field)
{
    _partyConditionData& life = field.currentCondition();
    const _abnormalData& ailments = field.currentAilments();
    if (std::floor(life.gauge) >= static_cast<float>(life.gaugeMax) ||
        ailments.has(kHero, Ailment::Silence) || ailments.has(kHero, Ailment::BlownAway)) {
        return;
    }

    const _PartyStatus& status = field.currentStatus();
    float growth = life.gaugeRate * status.gaugeGrowth * getGageState(field, _GageState::Growth);
    life.gaugeMax = life.gaugeMaxBase;
    for (const Circumstance when : {kLowHp, kHighHp}) {
        if (!field.holds(when)) continue;
        life.gaugeMax =
            std::max(0, toInt(1.0 * life.gaugeMaxBase + status.byCircumstance[when].addedGaugeMax));
        growth *= status.byCircumstance[when].gaugeGrowth;
    }
    for (const Circumstance when : {kLowGauge, kHighGauge}) {
        if (field.holds(when)) growth *= status.byCircumstance[when].gaugeGrowth;
    }

    const float speed = static_cast<float>(field.lineup.hero.gaugeSpeed) / 100;
    float points = speed * growth * kGaugePointsPerSecond / kStepsPerSecond;
    if (field.lineup.gaugeBonus) points *= kGaugeStageBonus;
    field.addGauge(points * std::max(0.0f, ailments.heroGaugeFactor()));
}

void limitTimeUpdate(Field& field)
{
    gageStateUpdate(field);
    for (int party = 0; party < std::ssize(field.lineup.parties); ++party) {
        agePartyEffects(field, party);
    }
    _enemyStatus& enemy = field.enemyStatus;
    enemy.poison.step();
    tickPoison(field, Side::Enemy, enemy.poison);
    enemy.guard.step();
    age(enemy.attackUps);
    enemy.stopped.step();
}

void technicalUpdate(Field& field)
{
    const Lineup::Technical& settings = field.lineup.technical;
    const auto isOver = [](int steps, float seconds) {
        return static_cast<float>(steps) > seconds * kStepsPerSecond;
    };

    if (field.changeLocked && isOver(++field.changeLockSteps, settings.changeLockSeconds) &&
        !field.currentAilments().has(kHero, Ailment::TechnicalSealed)) {
        field.changeLocked = false;
    }

    _partyConditionData& waiting = field.otherCondition();
    if (waiting.hp < waiting.hpMax && isOver(++field.recoverySteps, settings.recoverySeconds)) {
        addHp(waiting,
              std::ceil(static_cast<float>(waiting.hpMax) * settings.recoveryPercent / 100));
        field.recoverySteps = 0;
    }
}

void drinkReflect(Field& field, Members landed, bool healingBeanLanded)
{
    for (int member = 0; member < kMembers; ++member) {
        const bool bean = member == kHero && healingBeanLanded;
        if (!field.throwing[member] || !(landed[member] || bean)) continue;

        field.throwing.reset(member);
        field.tell(event::DrinkTaken{member});
        healItem(field, member, bean);
        if (bean) field.battleLayerActive = true;
    }
}

int healOf(const Field& field, int member, bool bean)
{
    const float healFactor = field.skills().healFactor;
    const auto totalDefence = static_cast<float>(field.getNowParty().totalDefence);
    if (bean) {
        const int hitPoints = toInt(totalDefence * kHitPointsPerDefence * healFactor);
        const auto heal = static_cast<float>(field.lineup.hero.power * 0.01 * hitPoints * 5);
        return toInt(std::ceil(heal * kBeanHealFactors[gradeOf(field.specialScore)]));
    }

    const bool hero = member == kHero;
    const float defence = hero ? totalDefence : static_cast<float>(field.member(member).defence);
    float heal = defence * healFactor * getDrinkMagnification(field, member) *
                 field.currentAilments().healScale(member);
    if (hero) heal = std::ceil(heal / kPartyPlaces);
    const TouchAction& action = field.getNowPartyTouchAction(member);
    heal = static_cast<float>(heal * action.commandFactor) * static_cast<float>(action.tapCost);
    return toInt(std::ceil(heal * (hero ? kHeroDrinkShare : kMonsterDrinkShare)));
}

void specialDelete(Field& field)
{
    _PartyStatus& status = field.currentStatus();
    status.gaugeStates.clear();
    status.attackUps.clear();
    status.drinkFactors.clear();
    status.regeneration.end();
    status.guard.end();
    status.ailmentGuard.end();
    status.reflection.end();
    field.enemyStatus.stopped.end();
}

void specialDeleteEnemy(Field& field)
{
    field.enemyStatus.poison.end();
    field.enemyStatus.guard.end();
    field.enemyStatus.attackUps.clear();
    field.currentStatus().attackDowns.clear();
}

void poison(Field& field, Side side, int seconds, float percent, float intervalSeconds)
{
    const bool party = side == Side::Party;
    const int hpMax = party ? field.currentCondition().hpMax : field.condition.enemyHpMax;
    Ticking& poison = party ? field.currentStatus().poison : field.enemyStatus.poison;
    poison.start(seconds, static_cast<float>(static_cast<float>(hpMax) * percent * 0.01));
    poison.intervalSeconds = toInt(intervalSeconds);
}

StatusMarks marksOf(const Field& field)
{
    const auto marksOfSide = [](const BattleCommonStatus& side, const Timed& guard) {
        return StatusMarks::OneSide{side.poison.on, guard.on, !side.attackUps.empty(),
                                    side.burning};
    };
    const _PartyStatus& status = field.currentStatus();
    StatusMarks marks{
        .party = marksOfSide(status, status.guard),
        .enemy = marksOfSide(field.enemyStatus, field.enemyStatus.guard),
        .invincible = status.guard.valueOr(0) >= 1,
        .regenerating = status.regeneration.on,
        .attackDown = !status.attackDowns.empty(),
        .drinkUp = !status.drinkFactors.empty(),
        .gaugeBonus = getGageState(field, _GageState::Growth) > 1 || chargeBonus(field),
        .enemyCharging = field.enemyStatus.charging,
    };
    for (int ailment = 0; ailment < kAilments; ++ailment) {
        marks.ailments[ailment] =
            field.currentAilments().having(static_cast<Ailment>(ailment)).any();
    }
    marks.ailments[static_cast<int>(Ailment::Poison)] = status.poison.on;
    marks.ailments[static_cast<int>(Ailment::Slow)] = status.slow.on;
    return marks;
}

}  // namespace battle
