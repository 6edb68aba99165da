#include "Classes/Battle/Rules/Blows.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "Classes/Battle/Rules/SkillEffects.h"

namespace battle {
namespace {

constexpr float kHitShare = 0.25f;  // of an attack, in each hit of the exchange
constexpr int kGuardShares = 5;     // a guard for a tribe covers a fifth for each of its members
constexpr std::array kSpecialFactors{1.0f, 1.5f, 2.0f, 2.5f, 3.0f, 5.0f};  // by grade

float productFor(const std::vector<_Status>& list, int target, float product = 1)
{
    for (const _Status& status : list) {
        if (std::ranges::count(status.targets, target) > 0) product *= status.value;
    }
    return product;
}

int times(int amount, float factor)
{
    return toInt(static_cast<float>(amount) * factor);
}

void enemyHits(Field& field)
{
    const int attack = toInt(std::ceil(getEnemyTotalAtk(field) * double{kHitShare}));
    const bool dodged = field.isLucky(field.skills().dodgeRate);
    const bool spared = field.invincible && field.lineup.showsNumbers;
    const int damage =
        dodged || spared ? 0 : afterPartySkills(field, afterPartyGuard(field, attack));

    // Intended: the hits of an enemy that charges a blow do no harm, but show their number and are
    // thrown back.
    field.viewDamageNum({damage, Side::Party});
    if (!field.enemyStatus.charging) field.addHp(Side::Party, -damage);
    if (field.currentStatus().reflection.on) {
        field.addHp(Side::Enemy,
                    -static_cast<float>(damage) * field.currentStatus().reflection.value);
    }
    if (field.beanSteps == 0 && !std::exchange(field.skipNextCount, false)) {
        ++field.counters.hitCount;
    }
    field.play(Noise::Hit);
}

void chaosAction(Field& field, int member)
{
    field.attacking.set(member);
    field.tell(event::ChaosStrike{member});
}

void partyHits(Field& field, Members striking)
{
    int damage = toInt(std::ceil(getBattleTotalDamege(field) * kHitShare));
    for (int member = kFirstMonster; member < kMembers; ++member) {
        const _abnormalData& ailments = field.currentAilments();
        if (ailments.isOut(member)) {
            damage = toInt(static_cast<float>(damage) - getMemberAttack(field, member) * kHitShare);
        }
        if (ailments.has(member, Ailment::Chaos) && !striking[member] &&
            field.draw(0, 100) < ailments.chaosRate(member)) {
            chaosAction(field, member);
        }
    }
    if (damage < 0 || field.currentCondition().hp <= 0) damage = 0;
    if (field.isLucky(field.skills().criticalRate)) {
        damage = toInt(damage * 2.0);
    }
    damage = afterEnemyGuard(field, damage);

    field.addHp(Side::Enemy, -damage);
    field.viewDamageNum({damage, Side::Enemy});
    field.play(Noise::Hit);
}

}  // namespace

// --- Factors

float getStatusMagnification(const Field& field, int member)
{
    const _PartyStatus& status = field.currentStatus();
    return productFor(status.attackDowns, member, productFor(status.attackUps, member));
}

float getStatusMagnificationEnemy(const Field& field, int place)
{
    return productFor(field.enemyStatus.attackUps, place);
}

float getDrinkMagnification(const Field& field, int member)
{
    return productFor(field.currentStatus().drinkFactors, member);
}

float getChangeSkillMagnificationAtk(const Field& field, int member)
{
    const _PartyStatus::MemberFactors& factors = field.currentStatus().members[member];
    float product = factors.slayer;
    for (const Circumstance when : {kLowHp, kHighHp, kLowGauge, kHighGauge}) {
        if (field.holds(when) && factors.byCircumstance[when] > 0)
            product *= factors.byCircumstance[when];
    }
    return product * factors.proportional;
}

void gageProportionUpdate(Field& field)
{
    enum { kOfHp = 1, kOfGauge };
    field.proportionalFactor = 1;
    for (int member = kFirstMonster; member < kMembers; ++member) {
        const _SkillData& skill = field.member(member).skill;
        if (skill.effect != SkillEffect::Proportional) continue;
        if (skill.subKind() != kOfHp && skill.subKind() != kOfGauge) continue;

        const float share = skill.subKind() == kOfHp ? field.hpShare() : field.gaugeShare();
        field.currentStatus().members[member].proportional = skill.values[0] * share;
        const float taken = 1 - (1 - skill.values[1]) * share;
        if (taken > 0) field.proportionalFactor *= taken;
    }
}

// --- Attacks

int getEnemyTotalAtk(const Field& field)
{
    int sum = 0;
    for (int place = 0; place < std::ssize(field.stage.enemies); ++place) {
        const auto attack = static_cast<float>(field.stage.enemies[place].attack);
        sum = toInt(static_cast<float>(sum) + attack * getStatusMagnificationEnemy(field, place));
    }
    return sum;
}

int getEnemyTotalDef(const Field& field)
{
    double sum = 0;
    for (const Enemy& enemy : field.stage.enemies) {
        sum += enemy.defence;
    }
    return toInt(sum);
}

float getMemberAttack(const Field& field, int member)
{
    return static_cast<float>(field.member(member).attack) *
           field.currentStatus().members[member].attack *
           field.currentAilments().attackScale(member) * getStatusMagnification(field, member) *
           getChangeSkillMagnificationAtk(field, member);
}

float getBattleTotalDamege(const Field& field)
{
    float sum = 0;
    for (int member = kFirstMonster; member < kMembers; ++member) {
        sum += getMemberAttack(field, member);
    }
    return sum;
}

int getMonsterAttackDamage(const Field& field, int member)
{
    const _PartyStatus::MemberFactors& factors = field.currentStatus().members[member];
    const TouchAction& action = field.getNowPartyTouchAction(member);
    const float factor = getStatusMagnification(field, member) * factors.attack *
                         getChangeSkillMagnificationAtk(field, member) * factors.power *
                         field.currentAilments().attackScale(member);
    const int attack = toInt(times(field.member(member).attack, factor) * action.commandFactor);
    const auto paidFor = static_cast<float>(static_cast<double>(attack) * action.tapCost);
    return toInt(std::ceil(paidFor * kHitShare));
}

int getBeanDamage(const Field& field)
{
    const Lineup::Hero& hero = field.lineup.hero;
    const auto power = static_cast<float>(hero.power * 0.01);
    return toInt(std::ceil(getBattleTotalDamege(field) * power * hero.beanFactor * 5));
}

int gradeOf(int score)
{
    if (score == TimingGame::kPerfectScore) return 5;
    if (score == 95) return 4;
    if (score == 90) return 3;
    return score >= 60 ? 2 : score >= 30 ? 1 : 0;
}

int getSpecialDamege(const Field& field, int score)
{
    const float damage = static_cast<float>(getBeanDamage(field)) * 4 *
                         kSpecialFactors[gradeOf(score)] * field.currentStatus().specialFactor;
    return toInt(std::ceil(damage * field.enemyStatus.guard.valueOr(1)));
}

// --- The damage that remains of a blow

int afterPartyGuard(const Field& field, int damage)
{
    const _PartyStatus& status = field.currentStatus();
    if (!status.guard.on) return damage;
    const float cut = status.guardedMembers == 0
                          ? static_cast<float>(damage) * status.guard.value
                          : static_cast<float>(damage) / kGuardShares * status.guard.value *
                                static_cast<float>(status.guardedMembers);
    return damage - std::max(0, toInt(cut));
}

int afterPartySkills(const Field& field, int damage)
{
    for (const Circumstance when : {kLowHp, kHighHp, kLowGauge, kHighGauge}) {
        if (field.holds(when))
            damage = times(damage, field.currentStatus().byCircumstance[when].damageTaken);
    }
    return std::max(0, times(damage, field.enemyTypeFactor * field.proportionalFactor));
}

int afterEnemyGuard(const Field& field, int damage)
{
    return field.enemyStatus.guard.on ? times(damage, field.enemyStatus.guard.value) : damage;
}

// --- Once a step

void battleDamageProc(Field& field, Members striking)
{
    field.enemyAccumulator += field.skills().enemyTempo;
    field.partyAccumulator += field.skills().partyTempo * field.currentStatus().slow.valueOr(1);

    const auto interval = static_cast<float>(field.lineup.damageInterval);
    if (field.enemyAccumulator > interval) {
        field.enemyAccumulator = 0;
        enemyHits(field);
    }
    if (field.partyAccumulator > interval) {
        field.partyAccumulator = 0;
        partyHits(field, striking);
    }
}

bool activeSpecialDamage(Field& field)
{
    const Members landing = std::exchange(field.hasHit, {}) & field.attacking;
    field.attacking &= ~landing;
    for (int member = 0; member < kMembers; ++member) {
        if (!landing[member]) continue;

        const bool confused = field.currentAilments().has(member, Ailment::Chaos);
        const Side victim = confused ? Side::Party : Side::Enemy;
        const int attack = getMonsterAttackDamage(field, member);
        const int damage = std::max(0, confused ? attack : afterEnemyGuard(field, attack));
        if (confused) field.tell(event::StruckOwnSide{member});
        field.addHp(victim, -damage);
        field.viewDamageNum({.value = damage, .side = victim, .far = true});
        field.play(Noise::Strike);
    }
    return landing.any();
}

}  // namespace battle
