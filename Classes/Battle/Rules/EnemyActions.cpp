#include "Classes/Battle/Rules/EnemyActions.h"

#include <algorithm>

#include "Classes/Battle/Rules/Ailments.h"
#include "Classes/Battle/Rules/Blows.h"
#include "Classes/Battle/Rules/Upkeep.h"

namespace battle {
namespace {

enum ConditionKind { kHpWindow = 1, kAfterAction };
enum Target { kItself = 1, kTribe, kAll, kHeroOnly, kSomeByLot };
enum Kind {
    kAttack = 1,
    kHeal,
    kPower,
    kBodyAilment,
    kHealAilment,
    kGaugeAilment,
    kButtonAilment,
    kSealChange,
    kBlind,
    kBlowAway,
};
// Sub-kinds, a line for each kind
enum { kPoison = 1, kBlow, kProportional, kCharge };
enum { kByDefence = 1, kByShare };
enum { kAttackUp = 1, kAllDown, kTribeDown, kGuard };
enum { kStone = 1, kSlow, kFaintness, kChaos };
enum { kDespair = 1, kCurse };
enum { kFatigueArdy = 1, kSilence, kDrainGauge };
enum { kSealSkills = 1, kCancelSpecials, kPalsy, kLongPalsy, kFatigue };
enum { kForSeconds = 1, kUntilWin };  // of kSealChange and kBlind

// The actions that do nothing but give an ailment to their targets.
struct PlainAilment
{
    Kind kind;
    int subKind;
    Ailment ailment;
};
constexpr PlainAilment kPlainAilments[] = {
    {kBodyAilment, kStone, Ailment::Stone},       {kBodyAilment, kFaintness, Ailment::Faintness},
    {kBodyAilment, kChaos, Ailment::Chaos},       {kHealAilment, kDespair, Ailment::Despair},
    {kHealAilment, kCurse, Ailment::Curse},       {kGaugeAilment, kSilence, Ailment::Silence},
    {kButtonAilment, kPalsy, Ailment::Palsy},     {kButtonAilment, kLongPalsy, Ailment::LongPalsy},
    {kButtonAilment, kFatigue, Ailment::Fatigue},
};

// --- Choosing

bool holds(const Field& field, const _ActionData::Condition& condition)
{
    if (condition.kind == kAfterAction) {
        return field.previousAction != 0 && field.previousAction == unsigned(condition.from);
    }
    if (condition.kind != kHpWindow) return true;

    const auto hpAt = [&](int percent) {
        return static_cast<float>(field.condition.enemyHpMax) * static_cast<float>(percent * 0.01);
    };
    const auto hp = static_cast<float>(field.condition.enemyHp);
    return hpAt(condition.from) < hp && hp < hpAt(condition.to);
}

// Of the eligible actions with the highest priority, one is drawn.
std::optional<EnemyAction> enemyActionStart(const Field& field)
{
    std::vector<EnemyAction> best;
    for (int place = 0; place < std::ssize(field.stage.enemies); ++place) {
        for (const _ActionData& action : field.stage.enemies[place].actions) {
            if (!enemyActionCheck(field, action)) continue;
            if (!best.empty() && action.priority < best[0].data.priority) continue;
            if (!best.empty() && action.priority > best[0].data.priority) best.clear();
            best.push_back({action, place});
        }
    }
    if (best.empty()) return std::nullopt;
    return best[field.draw(0, static_cast<int>(best.size()) - 1)];
}

// --- Effects

// The share of an action's damage that passes the party's guard.
float passingShare(const Field& field)
{
    return 1 - field.currentStatus().guard.valueOr(0);
}

bool isBlocked(const Field& field, const _ActionData& action)
{
    const _PartyStatus& status = field.currentStatus();
    const bool invincible = status.guard.valueOr(0) >= 1;
    switch (action.kind) {
        case kAttack:
            return action.subKind == kPoison && (invincible || status.ailmentGuard.on);
        case kBodyAilment:
        case kButtonAilment:
        case kBlind:
            return invincible || status.ailmentGuard.on;
        case kHealAilment:
        case kGaugeAilment:
            return status.guard.on || status.ailmentGuard.on;
        case kSealChange:
        case kBlowAway:
            return invincible;
        default:
            return false;
    }
}

bool resists(const Field& field, int chance)
{
    return chance >= field.draw(1, 100);
}

void attack(Field& field, const _ActionData& action)
{
    switch (action.subKind) {
        case kPoison:
            if (resists(field, field.lineup.resistance.poison)) return;
            return poison(field, Side::Party, action.seconds, action.value, action.value2);
        case kBlow: {
            float blow = static_cast<float>(getEnemyTotalAtk(field)) * action.value;
            if (action.target == kTribe) {
                blow *= static_cast<float>(field.tribeCnt(action.targets) + 1) * 5;
            }
            return field.addHp(Side::Party, -1.0 * toInt(blow * passingShare(field)));
        }
        case kProportional: {
            const double blow = field.currentCondition().hp * (action.value * 0.01);
            return field.addHp(Side::Party, -1.0 * toInt(blow * passingShare(field)));
        }
        case kCharge:
            field.enemyStatus.charging = true;
            field.enemyStatus.blowFactor = toInt(action.value);
            field.enemyStatus.blowAtCount =
                toInt(static_cast<float>(field.counters.hitCount) + action.value2);
            return;
    }
}

// An action that doesn't heal the enemy itself heals the party. That is intended.
void heal(Field& field, const _ActionData& action)
{
    const bool own = action.target == kItself;
    int amount = 0;
    if (action.subKind == kByDefence) {
        const int defence = own ? getEnemyTotalDef(field) : field.getNowParty().totalDefence;
        amount = toInt(static_cast<float>(defence) * action.value);
    } else if (action.subKind == kByShare) {
        const int hpMax = own ? field.condition.enemyHpMax : field.currentCondition().hpMax;
        amount = toInt(static_cast<float>(hpMax) * action.value * 0.01);
    }
    const Side side = own ? Side::Enemy : Side::Party;
    field.addHp(side, amount);
    field.viewDamageNum({.value = amount, .side = side, .healing = true});
}

std::vector<int> enemiesMeant(const Field& field, const EnemyAction& action)
{
    std::vector<int> places;
    for (int place = 0; place < std::ssize(field.stage.enemies); ++place) {
        const int target = action.data.target;
        if (target == kAll || (target == kItself && place == action.place) ||
            (target == kTribe && field.stage.enemies[place].tribe == action.data.targets)) {
            places.push_back(place);
        }
    }
    return places;
}

void changePower(Field& field, const EnemyAction& action)
{
    const _ActionData& data = action.data;
    const float lowered = shareAfter(data.value);
    switch (data.subKind) {
        case kAttackUp:
            return addStatus(field.enemyStatus.attackUps, data.seconds,
                             static_cast<float>(1 + data.value * 0.01),
                             enemiesMeant(field, action));
        case kAllDown:
            return addStatus(field.currentStatus().attackDowns, data.seconds, lowered,
                             {1, 2, 3, 4, 5});
        case kTribeDown:
            return addStatus(field.currentStatus().attackDowns, data.seconds, lowered,
                             field.tribeCntTarget(toInt(data.value2)));
        case kGuard:
            return field.enemyStatus.guard.start(data.seconds, std::min(lowered, 1.0f));
    }
}

void slowDown(Field& field, const _ActionData& action)
{
    if (resists(field, field.lineup.resistance.slow)) return;
    Timed& slow = field.currentStatus().slow;
    slow.start(action.seconds, slow.valueOr(1) * shareAfter(action.value));
}

void sealSkills(Field& field, const _ActionData& action)
{
    if (action.target == kHeroOnly) {
        return field.currentAilments().AbnormalDataGive(kHero, Ailment::SkillSealed,
                                                        action.seconds);
    }
    const int rule = action.target == kSomeByLot ? Targets::ByLot : action.target;
    ubNormalGive(field, Ailment::SkillSealed, {rule, action.targets}, action.seconds);
}

void afflict(Field& field, const _ActionData& action)
{
    const auto is = [&](Kind kind, int subKind) {
        return action.kind == kind && action.subKind == subKind;
    };
    const auto giveToTargets = [&](Ailment ailment) {
        ubNormalGive(field, ailment, {action.target, action.targets}, action.seconds, action.value);
    };
    const int lasting = action.subKind == kUntilWin ? _abnormalData::kUntilWin : action.seconds;

    for (const PlainAilment& plain : kPlainAilments) {
        if (is(plain.kind, plain.subKind)) return giveToTargets(plain.ailment);
    }
    if (is(kBodyAilment, kSlow)) {
        slowDown(field, action);
    } else if (is(kGaugeAilment, kFatigueArdy)) {
        field.currentAilments().AbnormalDataGive(kHero, Ailment::FatigueArdy, action.seconds,
                                                 action.value);
    } else if (is(kGaugeAilment, kDrainGauge)) {
        field.addGauge(-static_cast<float>(field.currentCondition().gaugeMax) * action.value *
                       0.01f);
    } else if (is(kButtonAilment, kSealSkills)) {
        sealSkills(field, action);
    } else if (is(kButtonAilment, kCancelSpecials)) {
        specialDelete(field);
    } else if (action.kind == kSealChange) {
        field.currentAilments().AbnormalDataGive(kHero, Ailment::TechnicalSealed, lasting);
    } else if (is(kBlind, kForSeconds) || is(kBlind, kUntilWin)) {
        if (resists(field, field.lineup.resistance.blind)) return;
        field.currentAilments().AbnormalDataGive(kHero, Ailment::Blind, lasting);
    } else if (action.kind == kBlowAway) {
        giveToTargets(Ailment::BlownAway);
    }
}

void landChargedBlow(Field& field)
{
    field.enemyStatus.charging = false;
    const auto blow =
        static_cast<float>(1.0 * getEnemyTotalAtk(field) * field.enemyStatus.blowFactor);
    field.addHp(Side::Party, -blow * passingShare(field));
}

}  // namespace

int enemyTurn(const Field& field)
{
    return field.counters.hitCount / std::max(1, field.lineup.technical.hitDivisor);
}

bool enemyActionCheck(const Field& field, const _ActionData& action)
{
    if (action.cycle.size() < 2) return false;
    const int turn = enemyTurn(field);
    const int length = action.cycle[0];
    const int phase = action.cycle[1];
    if (length == 0) return turn == phase;

    return turn != 0 && turn % length == phase && holds(field, action.conditions[0]) &&
           holds(field, action.conditions[1]);
}

std::optional<EnemyAction> enemySkillProc(Field& field, int actingPlace)
{
    EnemyCounters& counters = field.counters;
    std::optional<EnemyAction> action;
    if (field.enemyStatus.charging) {
        if (counters.hitCount < field.enemyStatus.blowAtCount) return std::nullopt;
        action = {field.lineup.chargedBlow, actingPlace};
    } else if (!field.enemyStatus.stopped.on && counters.hitCount != counters.lastActionCount) {
        action = enemyActionStart(field);
    }
    if (!action) return std::nullopt;

    field.previousAction = action->data.id;
    counters.lastActionCount = counters.hitCount;
    field.skipNextCount = true;
    return action;
}

void enemyEffectEnd(Field& field, const EnemyAction& action)
{
    field.currentStatus().burning = false;
    if (field.enemyStatus.charging) return landChargedBlow(field);
    if (isBlocked(field, action.data)) return;

    switch (action.data.kind) {
        case kAttack:
            return attack(field, action.data);
        case kHeal:
            return heal(field, action.data);
        case kPower:
            return changePower(field, action);
        default:
            return afflict(field, action.data);
    }
}

bool getEnemySkillMonster(const Lineup& lineup)
{
    return std::ranges::any_of(lineup.stages, [](const Stage& stage) {
        return std::ranges::any_of(stage.enemies,
                                   [](const Enemy& enemy) { return !enemy.actions.empty(); });
    });
}

}  // namespace battle
