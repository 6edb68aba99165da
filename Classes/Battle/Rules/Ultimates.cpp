#include "Classes/Battle/Rules/Ultimates.h"

#include <algorithm>
#include <cstdlib>

#include "Classes/Battle/Rules/Ailments.h"
#include "Classes/Battle/Rules/Blows.h"
#include "Classes/Battle/Rules/Upkeep.h"

namespace battle {
namespace {

enum Kind { kAttackUp = 1, kLasting, kStrike, kHeal };
enum Target { kUser = 1, kAll, kTribe, kTheEnemy };
constexpr int kWaitingParty = 3;  // as the target of a heal

enum Lasting {
    kRegeneration = 1,
    kPoison,
    kGuard,
    kCoolTimes,
    kCosts,
    kGaugeGrowth = 8,
    kAilmentGuard = 11,
    kDispel,
    kSeal,
    kReflection,
    kDrinkUp,
};
enum Strike {
    kOwnAttack = 1,
    kCombined,
    kProportional,
    kDrain,
    kRandomProportional,
    kDesperation,
    kVitality,
    kSacrifice,
};
enum Heal { kByOwnDefence = 1, kByTotalDefence, kByShare, kFixed, kByLoss, kCure = 7 };

// One effect of an ultimate skill, with the skill's user and duration.
struct Use : _UrSkillData::Effect
{
    int user;
    int seconds;

    float share() const { return static_cast<float>(value * 0.01); }
};

std::vector<int> membersMeant(const Field& field, const Use& use)
{
    if (use.target == kAll) return {0, 1, 2, 3, 4, 5};
    if (use.target == kTribe) return field.tribeCntTarget(use.tribe);
    if (use.target == kUser) return {use.user};
    return {};
}

void addGaugeState(Field& field, const Use& use, _GageState::Kind kind, float factor)
{
    field.currentStatus().gaugeStates.push_back(
        {{.on = true, .seconds = use.seconds, .value = std::max(0.0f, factor)}, kind});
}

void guard(Field& field, const Use& use)
{
    const int guarded = use.tribe != 0 ? field.tribeCnt(use.tribe) : 0;
    if (use.tribe != 0 && guarded == 0) return;
    field.currentStatus().guardedMembers = guarded;
    field.currentStatus().guard.start(use.seconds, std::min(use.share(), 1.0f));
}

void seal(Field& field, const Use& use)
{
    switch (use.target) {
        case kUser:
            return field.currentAilments().AbnormalDataGive(use.user, Ailment::SkillSealed,
                                                            use.seconds);
        case kAll:
            return ubNormalGive(field, Ailment::SkillSealed, {Targets::Everybody}, use.seconds);
        case kTribe:
            return ubNormalGive(field, Ailment::SkillSealed, {Targets::Tribe, use.tribe},
                                use.seconds);
        case kTheEnemy:
            return field.enemyStatus.stopped.start(use.seconds);
    }
}

void startLasting(Field& field, const Use& use)
{
    _PartyStatus& status = field.currentStatus();
    switch (use.subKind) {
        case kRegeneration: {
            const double heal =
                static_cast<float>(field.currentCondition().hpMax) * use.value * 0.01;
            status.regeneration.start(use.seconds, static_cast<float>(heal));
            status.regeneration.intervalSeconds = toInt(use.value2);
            return;
        }
        case kPoison:
            // Intended: the enemy's guard also stops a poison that is meant for the own side.
            if (field.enemyStatus.guard.on) return;
            return poison(field, use.target == kUser ? Side::Party : Side::Enemy, use.seconds,
                          use.value, use.value2);
        case kGuard:
            return guard(field, use);
        case kCoolTimes:
            return addGaugeState(field, use, _GageState::CoolTime, use.share());
        case kCosts:
            return addGaugeState(field, use, _GageState::Cost, shareAfter(use.value));
        case kGaugeGrowth:
            return addGaugeState(field, use, _GageState::Growth, use.share());
        case kAilmentGuard:
            return status.ailmentGuard.start(use.seconds);
        case kDispel:
            return specialDeleteEnemy(field);
        case kSeal:
            return seal(field, use);
        case kReflection:
            return status.reflection.start(use.seconds, use.share());
        case kDrinkUp:
            return addStatus(status.drinkFactors, use.seconds, 1 + use.share(),
                             membersMeant(field, use));
    }
}

// The damage before the enemy's guard.
double strikeDamage(const Field& field, const Use& use)
{
    const double enemyHp = field.condition.enemyHp;
    const float hpPercent = field.hpShare() * 100;
    switch (use.subKind) {
        case kOwnAttack:
        case kDrain:
            return getMemberAttack(field, use.user) * use.value;
        case kCombined:
        case kSacrifice:
            return getBattleTotalDamege(field) * use.value;
        case kProportional:
            return use.value * 0.01 * enemyHp;
        case kRandomProportional: {
            const int span = toInt(std::abs(1.0 * toInt(use.value2) - toInt(use.value)));
            const double percent = use.value + (span > 0 ? 1.0 * field.draw(0, span - 1) : 0);
            return enemyHp * percent * 0.01;
        }
        case kDesperation:
            return (100 - hpPercent) * use.value * 0.5;
        case kVitality:
            return hpPercent * use.value * 0.5;
        default:
            return 0;
    }
}

void strike(Field& field, const Use& use)
{
    if (use.subKind == kSacrifice) {
        const double loss = static_cast<float>(field.currentCondition().hp) * use.value2 * 0.01;
        field.addHp(Side::Party, -1.0 * toInt(loss));
    }
    const int damage = toInt(strikeDamage(field, use) * field.enemyStatus.guard.valueOr(1));
    field.addHp(Side::Enemy, -1.0 * damage);
    if (use.subKind == kDrain) {
        field.addHp(Side::Party, toInt(static_cast<float>(damage) * use.value2 * 0.01));
    }
    field.play(Noise::Strike);
}

double healAmount(const Field& field, const Use& use, const _partyConditionData& party)
{
    switch (use.subKind) {
        case kByOwnDefence:
            return static_cast<float>(field.member(use.user).defence) * use.value;
        case kByTotalDefence:
            return static_cast<float>(field.getNowParty().totalDefence) * use.value;
        case kByShare:
            return static_cast<float>(party.hpMax) * use.value * 0.01;
        case kFixed:
            return use.value;
        case kByLoss:
            return (party.hpMax - party.hp) * 0.5;
        default:
            return 0;
    }
}

void heal(Field& field, const Use& use)
{
    const bool waiting = use.target == kWaitingParty;
    if (use.subKind == kCure) return waiting ? ubNormalResetSub(field) : ubNormalReset(field);
    // A fixed heal for everybody is meant to fill the gauge instead.
    if (use.subKind == kFixed && use.target == kAll) {
        return field.addGauge(static_cast<float>(toInt(use.value)));
    }
    _partyConditionData& party = waiting ? field.otherCondition() : field.currentCondition();
    addHp(party, toInt(healAmount(field, use, party)));
}

void apply(Field& field, const Use& use)
{
    switch (use.kind) {
        case kAttackUp:
            return addStatus(field.currentStatus().attackUps, use.seconds, use.value,
                             membersMeant(field, use));
        case kLasting:
            return startLasting(field, use);
        case kStrike:
            return strike(field, use);
        case kHeal:
            return heal(field, use);
    }
}

void showChange(Field& field, Side side, int change)
{
    if (change == 0) return;
    field.viewDamageNum({.value = std::abs(change), .side = side, .healing = change > 0});
}

}  // namespace

void effectEnd(Field& field, int user)
{
    const _UrSkillData& skill = field.member(user).ultimate;
    const int partyHp = field.currentCondition().hp;
    const int enemyHp = field.condition.enemyHp;
    for (const _UrSkillData::Effect& effect : skill.effects) {
        apply(field, {effect, user, skill.seconds});
    }
    field.enemyStatus.burning = false;
    showChange(field, Side::Party, field.currentCondition().hp - partyHp);
    showChange(field, Side::Enemy, field.condition.enemyHp - enemyHp);
}

bool shortensCoolTimes(const _UrSkillData& skill)
{
    return std::ranges::any_of(skill.effects, [](const _UrSkillData::Effect& effect) {
        return effect.kind == kLasting && effect.subKind == kCoolTimes;
    });
}

}  // namespace battle
