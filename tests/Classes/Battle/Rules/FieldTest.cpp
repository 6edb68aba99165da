// The formulas, on a field without the fight's states. All numbers were worked out by hand from
// plainLineup().

#include <gtest/gtest.h>

#include "Classes/Battle/Rules/Ailments.h"
#include "Classes/Battle/Rules/Blows.h"
#include "Classes/Battle/Rules/Buttons.h"
#include "Classes/Battle/Rules/Preparation.h"
#include "Classes/Battle/Rules/Ultimates.h"
#include "Classes/Battle/Rules/Upkeep.h"
#include "tests/Classes/Battle/Rules/Arena.h"

namespace battle {
namespace {

using Change = std::function<void(Lineup&)>;
using Arrange = std::function<void(Field&)>;

struct Arena : Dice
{
    explicit Arena(const Change& change = {}) : field(changed(change), draw())
    {
        battleFeeldSkillReflection(field);
        battleDataInit(field);
        partyStatusInit(field);
        prepareEnemy(field, field.lineup.stages[0], false);
        field.battleLayerActive = true;
    }
    static Lineup changed(const Change& change)
    {
        Lineup lineup = plainLineup();
        if (change) change(lineup);
        return lineup;
    }

    int lost() const { return field.currentCondition().hpMax - field.currentCondition().hp; }
    int dealt() const { return field.condition.enemyHpMax - field.condition.enemyHp; }
    void repeat(int steps, void (*rule)(Field&))
    {
        while (steps-- > 0)
            rule(field);
    }
    void exchange(int steps)
    {
        repeat(steps, [](Field& on) {
            gageProportionUpdate(on);
            battleDamageProc(on, {});
        });
    }
    void suffer(const _ActionData& action) { enemyEffectEnd(field, {action, 0}); }

    Field field;
};

Change skillOf(int member, int effect, int subKind, std::array<float, 4> values)
{
    return [=](Lineup& lineup) {
        lineup.parties[0].members[member].skill = {
            .effect = effect, .subKinds = {subKind}, .values = values};
    };
}

Change sum(float SkillSums::* which, float value)
{
    return [=](Lineup& lineup) { lineup.parties[0].skills.*which = value; };
}

Arrange ailing(int member, Ailment ailment, float value = 0)
{
    return
        [=](Field& field) { field.currentAilments().AbnormalDataGive(member, ailment, 9, value); };
}

Arrange guarded(float share, int tribeCount = 0)
{
    return [=](Field& field) {
        field.currentStatus().guard.start(9, share);
        field.currentStatus().guardedMembers = tribeCount;
    };
}

_ActionData action(int kind, int subKind, int target, float value = 0, int number = 0)
{
    return {.id = 1,
            .kind = kind,
            .target = target,
            .targets = number,
            .subKind = subKind,
            .value = value,
            .seconds = 2};
}

TEST(Blows, OneExchange)
{
    const struct
    {
        const char* name;
        Change change;
        Arrange arrange;
        int lost;
        int dealt;
    } cases[] = {
        {"plain", {}, {}, 100, 250},
        {"guard", {}, guarded(0.25f), 75, 250},
        {"full guard", {}, guarded(1), 0, 250},
        {"guard of two", {}, guarded(0.5f, 2), 80, 250},
        {"dodge", sum(&SkillSums::dodgeRate, 100), {}, 0, 250},
        {"critical", sum(&SkillSums::criticalRate, 100), {}, 100, 500},
        {"stone", {}, ailing(1, Ailment::Stone), 100, 150},
        {"blown away", {}, ailing(5, Ailment::BlownAway), 100, 225},
        {"faint", {}, ailing(1, Ailment::Faintness, 50), 100, 200},
        {"reflection", {}, [](Field& f) { f.currentStatus().reflection.start(9, 0.5f); }, 100, 300},
        {"enemy's guard", {}, [](Field& f) { f.enemyStatus.guard.start(9, 0.5f); }, 100, 125},
        {"enemy charges", {}, [](Field& f) { f.enemyStatus.charging = true; }, 0, 250},
        {"enemy's power-up",
         {},
         [](Field& f) { addStatus(f.enemyStatus.attackUps, 9, 2, {1}); },
         125,
         250},
        {"slow", {}, [](Field& f) { f.currentStatus().slow.start(9, 0.5f); }, 100, 0},
        {"slayer", skillOf(1, 16, 8, {2, 0.5f}), {}, 50, 350},
        {"slayer, reset by the next group", skillOf(1, 16, 7, {2, 0.5f}), {}, 50, 250},
        {"at high hit points", skillOf(2, 11, 2, {2, 0.5f}), {}, 50, 325},
        {"at low hit points", skillOf(2, 11, 1, {2, 0.5f}), {}, 100, 250},
        {"at a full gauge, without an attack factor", skillOf(2, 11, 4, {0, 0, 0, 2}),
         [](Field& f) { f.addGauge(30); }, 100, 250},
        {"with half of the gauge", skillOf(1, 17, 2, {4, 0.5f}), [](Field& f) { f.addGauge(15); },
         75, 350},
        {"falling, it hits no more",
         {},
         [](Field& f) { f.currentCondition().hpMax = f.currentCondition().hp = 60; },
         60,
         0},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        Arena arena(each.change);
        if (each.arrange) each.arrange(arena.field);
        arena.exchange(20);
        EXPECT_EQ(arena.lost() + arena.dealt(), 0);
        arena.exchange(1);
        EXPECT_EQ(arena.lost(), each.lost);
        EXPECT_EQ(arena.dealt(), each.dealt);
        EXPECT_EQ(arena.field.counters.hitCount, 1);
    }
}

TEST(Blows, TappedAttacksAndTheBean)
{
    EXPECT_EQ(getMonsterAttackDamage(Arena().field, 2), 375);
    EXPECT_EQ(getMonsterAttackDamage(Arena(skillOf(2, 4, 1, {1.5f})).field, 2), 563);
    const Arena armed([](Lineup& lineup) {
        lineup.parties[0].members[2].action = {.tapCost = 10, .commandFactor = 1.5};
    });
    EXPECT_EQ(getMonsterAttackDamage(armed.field, 2), 1125);

    for (const auto [score, damage] : {std::pair{100, 100000},
                                       {95, 60000},
                                       {90, 50000},
                                       {91, 40000},
                                       {60, 40000},
                                       {30, 30000},
                                       {29, 20000}}) {
        EXPECT_EQ(getSpecialDamege(Arena().field, score), damage) << score;
    }
    EXPECT_EQ(getSpecialDamege(Arena(skillOf(1, 4, 2, {0, 0, 2})).field, 29), 40000);
}

TEST(Blows, AMemberInChaosStrikesItsOwnParty)
{
    Arena arena;
    arena.field.currentAilments().AbnormalDataGive(2, Ailment::Chaos, 9, 50);
    arena.queued = {99, 49};  // no dodge; a strike
    arena.exchange(21);
    arena.field.hasHit = arena.field.attacking;
    EXPECT_TRUE(activeSpecialDamage(arena.field));
    EXPECT_EQ(arena.lost(), 100 + 375);
    EXPECT_EQ(arena.dealt(), 250);
}

TEST(Preparation, HitPointsAndGauge)
{
    const Arena arena([](Lineup& lineup) {
        skillOf(3, 13, 4, {2, 1, 6, 0})(lineup);
        lineup.landscape = fieldOfBackground(102);
        lineup.hitPointBonus = true;
        lineup.parties[0].equipmentGaugeMax = 5;
        lineup.parties[0].skills.addedGaugeMax = 4;
        lineup.parties[0].skills.startsWithFullGauge = true;
    });
    EXPECT_EQ(arena.field.currentCondition().hp, 15000);
    EXPECT_EQ(arena.field.currentCondition().gaugeMax, 45u);
    EXPECT_EQ(arena.field.currentCondition().gauge, 40);  // without the equipment's part
    EXPECT_EQ(getBattleTotalDamege(arena.field), 1200);
    EXPECT_EQ(arena.field.condition.enemyHpMax, 100000);
}

TEST(Upkeep, TheGaugeGains18PointsIn13Seconds)
{
    const struct
    {
        const char* name;
        Change change;
        Arrange arrange;
        float points;
    } cases[] = {
        {"plain", {}, {}, 18},
        {"stage bonus", [](Lineup& lineup) { lineup.gaugeBonus = true; }, {}, 27},
        {"capped", [](Lineup& lineup) { lineup.hero.gaugeSpeed = 200; }, {}, 30},
        {"more room at high hit points", skillOf(1, 11, 2, {1, 0, 4, 2}), {}, 34},
        {"fatigue", {}, ailing(kHero, Ailment::FatigueArdy, 50), 9},
        {"silence", {}, ailing(kHero, Ailment::Silence), 0},
        {"another's silence", {}, ailing(1, Ailment::Silence), 18},
    };
    for (const auto& each : cases) {
        Arena arena(each.change);
        if (each.arrange) each.arrange(arena.field);
        arena.repeat(390, increaseArdyGauge);
        EXPECT_NEAR(arena.field.currentCondition().gauge, each.points, 0.01) << each.name;
    }
}

TEST(Upkeep, Drinks)
{
    const struct
    {
        int member;
        Arrange arrange;
        int change;
    } cases[] = {
        {1, {}, 200},
        {kHero, {}, 313},
        {1, ailing(1, Ailment::Despair, 25), 50},
        {1, ailing(1, Ailment::Curse), -200},
        {1, [](Field& f) { addStatus(f.currentStatus().drinkFactors, 9, 1.5f, {1}); }, 300},
    };
    for (const auto& each : cases) {
        Arena arena;
        arena.field.setHp(Side::Party, 5000);
        if (each.arrange) each.arrange(arena.field);
        arena.field.throwing.set(each.member);
        for (int twice = 0; twice < 2; ++twice) {
            drinkReflect(arena.field, Members().set(), false);
        }
        EXPECT_EQ(arena.field.currentCondition().hp, 5000 + each.change);
    }
    Arena arena([](Lineup& lineup) { lineup.hero.power = 10; });
    arena.field.specialScore = 95;
    EXPECT_EQ(healOf(arena.field, kHero, true), 7500);
}

TEST(Upkeep, PoisonTicksUntilItsLastStep)
{
    Arena arena;
    poison(arena.field, Side::Party, 3, 2, 1);
    poison(arena.field, Side::Enemy, 3, 2, 0);  // without an interval
    arena.repeat(89, limitTimeUpdate);
    EXPECT_EQ(arena.lost(), 400);
    arena.repeat(1, limitTimeUpdate);
    EXPECT_EQ(arena.lost(), 600);
    EXPECT_TRUE(marksOf(arena.field).party.poisoned);
    arena.repeat(1, limitTimeUpdate);
    EXPECT_FALSE(marksOf(arena.field).party.poisoned);
    EXPECT_EQ(arena.dealt(), 0);
}

TEST(Buttons, ATapPaysAndCools)
{
    const auto state = [](_GageState::Kind kind) {
        return
            [=](Field& f) { f.currentStatus().gaugeStates.push_back({{true, 0, 9, 0.5f}, kind}); };
    };
    const struct
    {
        const char* name;
        int member;
        Arrange arrange;
        float gauge;
        int cool;
    } cases[] = {
        {"plain", 1, {}, 5, 90},
        {"cheaper", 1, state(_GageState::Cost), 7, 90},
        {"quicker", 1, state(_GageState::CoolTime), 5, 45},
        {"fatigue", 1, ailing(1, Ailment::Fatigue, 100), 5, 180},
        {"sealed", 1, ailing(1, Ailment::SkillSealed), 10, 0},
        {"empty place", 4, {}, 10, 0},
        {"just enough", 1, [](Field& f) { f.currentCondition().gauge = 5; }, 0, 90},
        {"too poor", 1, [](Field& f) { f.currentCondition().gauge = 4.75f; }, 4.75f, 0},
        {"held for 3 steps", kHero, [](Field& f) { f.currentButtons()[kHero].charge = 3; }, 5, 90},
        {"held for 4 steps", kHero, [](Field& f) { f.currentButtons()[kHero].charge = 4; }, 10, 0},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        Arena arena;
        arena.field.addGauge(10);
        if (each.arrange) each.arrange(arena.field);
        buttonUpdate(arena.field);
        releaseButton(arena.field, each.member, 3);
        EXPECT_EQ(arena.field.currentCondition().gauge, each.gauge);
        EXPECT_EQ(arena.field.currentButtons()[each.member].cool, each.cool);
    }
}

TEST(Buttons, HoldingCharges)
{
    const auto stepsToFire = [](const Arrange& arrange) {
        Arena arena;
        arena.field.addGauge(12);
        arrange(arena.field);
        for (int step = 1; step < 200; ++step) {
            buttonUpdate(arena.field);
            if (chargeUpdate(arena.field, kHero)) return step;
        }
        return 0;
    };
    EXPECT_EQ(stepsToFire([](Field&) {}), 30);
    EXPECT_EQ(stepsToFire(ailing(kHero, Ailment::Palsy, 3)), 90);
    EXPECT_EQ(stepsToFire(ailing(kHero, Ailment::LongPalsy)), 0);
    EXPECT_EQ(stepsToFire([](Field& f) { f.addGauge(-3); }), 0);
    EXPECT_EQ(stepsToFire([](Field& f) { f.currentButtons()[kHero].lock = 50; }), 80);
}

TEST(EnemyActions, WhenOneIsEligible)
{
    using Condition = _ActionData::Condition;
    const struct
    {
        std::vector<int> cycle;
        Condition condition;
        int divisor;
        std::vector<int> atCounts;
    } cases[] = {
        {{3, 0}, {}, 1, {3, 6}},
        {{3, 0}, {}, 0, {3, 6}},
        {{3, 1}, {}, 2, {2, 3}},
        {{0, 2}, {1, 0, 10}, 1, {2}},
        {{3}, {}, 1, {}},
        {{3, 0}, {1, 40, 60}, 1, {3, 6}},
        {{3, 0}, {1, 50, 100}, 1, {}},
        {{3, 0}, {2, 9, 0}, 1, {3, 6}},
        {{3, 0}, {2, 8, 0}, 1, {}},
    };
    for (const auto& each : cases) {
        Arena arena([&](Lineup& lineup) { lineup.technical.hitDivisor = each.divisor; });
        arena.field.setHp(Side::Enemy, 50000);
        arena.field.previousAction = 9;
        const _ActionData data{.conditions = {{{}, each.condition}}, .cycle = each.cycle};
        std::vector<int> counts;
        for (int& count = arena.field.counters.hitCount; count < 8; ++count) {
            if (enemyActionCheck(arena.field, data)) counts.push_back(count);
        }
        EXPECT_EQ(counts, each.atCounts) << "case " << &each - cases;
    }
}

TEST(EnemyActions, OneOfTheHighestPriorityIsDrawnOnceForEachHitCount)
{
    Arena arena([](Lineup& lineup) {
        const auto due = [](unsigned id, int priority) {
            return _ActionData{.id = id, .cycle = {0, 0}, .priority = priority};
        };
        lineup.stages[0].enemies[0].actions = {due(1, 1), due(2, 5)};
        lineup.stages[0].enemies[1].actions = {due(3, 5), due(4, 2)};
    });
    const auto chosen = enemySkillProc(arena.field, 0);
    ASSERT_TRUE(chosen);
    EXPECT_EQ(chosen->data.id, 3u);
    EXPECT_EQ(chosen->place, 1);
    EXPECT_FALSE(enemySkillProc(arena.field, 0));
}

TEST(EnemyActions, BlowsAndHeals)
{
    const struct
    {
        _ActionData data;
        float guard;
        int hp;
        int enemyHp;
    } cases[] = {
        {action(1, 2, 1, 3), 0, 6800, 50000},    {action(1, 2, 1, 3), 0.5f, 7400, 50000},
        {action(1, 2, 2, 1, 1), 0, 2000, 50000}, {action(1, 3, 1, 25), 0, 6000, 50000},
        {action(2, 1, 1, 2), 0, 8000, 60000},    {action(2, 1, 3, 2), 0, 9000, 50000},
        {action(2, 2, 1, 75), 0, 8000, 100000},  {action(11, 1, 1, 9), 0, 8000, 50000},
    };
    for (const auto& each : cases) {
        Arena arena;
        arena.field.setHp(Side::Party, 8000);
        arena.field.setHp(Side::Enemy, 50000);
        if (each.guard > 0) guarded(each.guard)(arena.field);
        arena.suffer(each.data);
        EXPECT_EQ(arena.field.currentCondition().hp, each.hp) << "case " << &each - cases;
        EXPECT_EQ(arena.field.condition.enemyHp, each.enemyHp) << "case " << &each - cases;
    }
}

TEST(EnemyActions, WhomAChangeOfPowerReaches)
{
    const struct
    {
        _ActionData data;
        int enemies;  // attack 300 and 100 before
        float first;  // members of two tribes, 400 and 200 before
        float third;
    } cases[] = {
        {action(3, 1, 1, 50), 550, 400, 200}, {action(3, 1, 2, 50, 2), 450, 400, 200},
        {action(3, 1, 3, 50), 600, 400, 200}, {action(3, 2, 3, 50), 400, 200, 100},
        {action(3, 3, 3, 50), 400, 400, 100},
    };
    for (const auto& each : cases) {
        Arena arena;
        _ActionData data = each.data;
        data.value2 = 2;  // the tribe of sub-kind 3
        arena.suffer(data);
        EXPECT_EQ(getEnemyTotalAtk(arena.field), each.enemies) << "case " << &each - cases;
        EXPECT_EQ(getMemberAttack(arena.field, 1), each.first) << "case " << &each - cases;
        EXPECT_EQ(getMemberAttack(arena.field, 3), each.third) << "case " << &each - cases;
    }
}

TEST(EnemyActions, SharesBeyondAHundredPercentNeverHeal)
{
    Arena arena;
    arena.suffer(action(3, 4, 1, 150));
    arena.suffer(action(3, 2, 3, 150));
    arena.field.setHp(Side::Enemy, 50000);
    arena.exchange(21);
    EXPECT_EQ(arena.field.condition.enemyHp, 50000);
}

TEST(Ailments, WhichActionGivesWhichAndWhatKeepsItOff)
{
    using enum Ailment;
    const struct
    {
        int kind;
        int subKind;
        Ailment ailment;
        bool passesHalfGuard;
        bool passesAilmentGuard;
    } cases[] = {
        {1, 1, Poison, true, false},   {4, 1, Stone, true, false},
        {4, 2, Slow, true, false},     {4, 3, Faintness, true, false},
        {4, 4, Chaos, true, false},    {5, 1, Despair, false, false},
        {5, 2, Curse, false, false},   {6, 1, FatigueArdy, false, false},
        {6, 2, Silence, false, false}, {7, 1, SkillSealed, true, false},
        {7, 3, Palsy, true, false},    {7, 4, LongPalsy, true, false},
        {7, 5, Fatigue, true, false},  {8, 1, TechnicalSealed, true, true},
        {9, 1, Blind, true, false},    {10, 0, BlownAway, true, true},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(static_cast<int>(each.ailment));
        const auto ailmentsAfter = [&](const Arrange& arrange, int steps) {
            Arena arena;
            if (arrange) arrange(arena.field);
            arena.suffer(action(each.kind, each.subKind, Targets::Everybody, 50));
            arena.repeat(steps, buttonUpdate);
            arena.repeat(steps, limitTimeUpdate);
            return marksOf(arena.field).ailments;
        };
        EXPECT_EQ(ailmentsAfter({}, 60).to_ulong(), 1u << static_cast<int>(each.ailment));
        EXPECT_FALSE(ailmentsAfter({}, 61).any());
        EXPECT_FALSE(ailmentsAfter(guarded(1), 0).any());
        EXPECT_EQ(ailmentsAfter(guarded(0.5f), 0).any(), each.passesHalfGuard);
        EXPECT_EQ(ailmentsAfter([](Field& f) { f.currentStatus().ailmentGuard.start(9); }, 0).any(),
                  each.passesAilmentGuard);
    }
}

TEST(Ailments, TargetsAndResistance)
{
    const auto stoned = [](Targets targets, const Change& change = {}) {
        Arena arena(change);
        ubNormalGive(arena.field, Ailment::Stone, targets, 1);
        return arena.field.currentAilments().having(Ailment::Stone).to_ulong();
    };
    EXPECT_EQ(stoned({Targets::Tribe, 1}), 0b000110u);
    EXPECT_EQ(stoned({Targets::ByLot, 2}), 0b000011u);
    EXPECT_EQ(stoned({Targets::ByLot, 99}), 0b101111u);
    EXPECT_EQ(stoned({1, 1}), 0u);
    EXPECT_EQ(stoned({Targets::Tribe, 1}, skillOf(1, 26, 2, {0})), 0b000100u);
    EXPECT_EQ(stoned({Targets::Tribe, 1}, skillOf(1, 26, -1, {100})), 0b000110u);

    Arena arena([](Lineup& lineup) { lineup.resistance.slow = 40; });
    arena.queued = {40, 41, 41};
    for (int times = 0; times < 3; ++times) {
        arena.suffer(action(4, 2, 1, 50));
    }
    EXPECT_EQ(arena.field.currentStatus().slow.value, 0.25f);
}

Change ultimateOf(int member, _UrSkillData::Effect first, _UrSkillData::Effect second = {})
{
    return [=](Lineup& lineup) {
        lineup.parties[0].members[member].ultimate = {
            .id = 1, .effects = {first, second}, .seconds = 2};
    };
}

TEST(Ultimates, StrikesAndHeals)
{
    const struct
    {
        _UrSkillData::Effect effect;  // kind, target, tribe, sub-kind, values
        int hp;
        int enemyHp;
    } cases[] = {
        {{3, 1, 0, 1, 10, 0}, 2500, 46000},  {{3, 1, 0, 2, 10, 0}, 2500, 40000},
        {{3, 1, 0, 3, 25, 0}, 2500, 37500},  {{3, 1, 0, 4, 10, 50}, 4500, 46000},
        {{3, 1, 0, 5, 10, 21}, 2500, 40000}, {{3, 1, 0, 5, 10, 10}, 2500, 45000},
        {{3, 1, 0, 6, 100, 0}, 2500, 46250}, {{3, 1, 0, 7, 100, 0}, 2500, 48750},
        {{3, 1, 0, 8, 10, 20}, 2000, 40000}, {{4, 1, 0, 1, 5, 0}, 3500, 50000},
        {{4, 1, 0, 2, 5, 0}, 5000, 50000},   {{4, 1, 0, 3, 90, 0}, 10000, 50000},
        {{4, 1, 0, 4, 7, 0}, 2507, 50000},   {{4, 1, 0, 5, 0, 0}, 6250, 50000},
        {{4, 3, 0, 3, 50, 0}, 2500, 50000},
    };
    for (const auto& each : cases) {
        Arena arena(ultimateOf(1, each.effect));
        arena.field.setHp(Side::Party, 2500);
        arena.field.setHp(Side::Enemy, 50000);
        effectEnd(arena.field, 1);
        EXPECT_EQ(arena.field.currentCondition().hp, each.hp) << "case " << &each - cases;
        EXPECT_EQ(arena.field.condition.enemyHp, each.enemyHp) << "case " << &each - cases;
    }
}

TEST(Ultimates, LastingEffectsWorkAndRunOut)
{
    const struct
    {
        _UrSkillData::Effect effect;
        int lost;  // in one exchange
        int dealt;
    } cases[] = {
        {{1, 1, 0, 0, 2, 0}, 100, 350},    {{1, 3, 1, 0, 2, 0}, 100, 425},
        {{1, 2, 0, 0, 2, 0}, 100, 500},    {{2, 1, 0, 3, 150, 0}, 0, 250},
        {{2, 1, 1, 3, 100, 0}, 60, 250},   {{2, 1, 5, 3, 100, 0}, 100, 250},
        {{2, 1, 0, 14, 200, 0}, 100, 450},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        Arena arena(ultimateOf(1, each.effect));
        effectEnd(arena.field, 1);
        arena.exchange(21);
        arena.repeat(61, limitTimeUpdate);
        arena.exchange(21);
        EXPECT_EQ(arena.lost(), each.lost + 100);
        EXPECT_EQ(arena.dealt(), each.dealt + 250);
    }
}

TEST(Ultimates, ASecondEffectSealsTheSkillsOwnTribeForItsOwnTime)
{
    Arena arena(ultimateOf(3, {4, 2, 0, 4, 12, 0}, {2, 3, 1, 13, 0, 0}));
    effectEnd(arena.field, 3);
    EXPECT_EQ(arena.field.currentCondition().gauge, 12);
    arena.repeat(60, buttonUpdate);
    EXPECT_EQ(arena.field.currentAilments().having(Ailment::SkillSealed).to_ulong(), 0b000110u);
}

TEST(TimingGame, Judgements)
{
    using enum TimingGame::Judgement;
    // After n steps a bar is judged with its left end at 326.5 - 6.5 n.
    const struct
    {
        int number;
        int steps;
        TimingGame::Judgement judgement;
    } cases[] = {
        {2, 44, Miss},    {2, 45, Poor}, {2, 47, Good}, {2, 49, Good}, {2, 50, Perfect},
        {2, 51, Perfect}, {2, 52, Miss}, {4, 46, Good}, {4, 47, Good}, {1, 45, Perfect},
    };
    for (const auto& each : cases) {
        TimingGame game(each.number == 1);
        const Draw draw = [&](int lowest, int) {
            return lowest == 2 ? std::max(2, each.number) : 99;
        };
        for (int step = 0; step < each.steps; ++step) {
            game.step(draw);
        }
        game.tap();
        game.step(draw);
        EXPECT_EQ(game.results(), std::vector{each.judgement}) << "case " << &each - cases;
    }
}

}  // namespace
}  // namespace battle
