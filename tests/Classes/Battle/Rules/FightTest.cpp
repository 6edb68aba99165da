#include <gtest/gtest.h>

#include "Classes/Battle/Rules/Upkeep.h"
#include "tests/Classes/Battle/Rules/Arena.h"

namespace battle {
namespace {

class FightTest : public testing::Test, protected Dice
{
protected:
    void begin()
    {
        for (PartyLineup& party : lineup.parties) {
            party.skills.startsWithFullGauge = true;
        }
        _fight.emplace(lineup, draw());
        fight().beginStage(0);
        fight().start();
        step(2);
    }
    void step(int steps)
    {
        while (steps-- > 0)
            screen.step(fight());
    }
    // Returns the steps that it took.
    int stepUntil(State state)
    {
        int steps = 0;
        for (; fight().state() != state && steps < 2000; ++steps) {
            step(1);
        }
        EXPECT_EQ(fight().state(), state);
        return steps;
    }
    void tapButton(int member)
    {
        fight().press(member);
        step(1);
        fight().release();
    }
    void giveEnemy(_ActionData action)
    {
        action.id = 1;
        action.cycle = {0, 1};
        enemy().actions.push_back(action);
    }

    Fight& fight() { return *_fight; }
    Enemy& enemy() { return lineup.stages[0].enemies[0]; }
    const Field& field() { return fight().field(); }
    int lost() { return field().currentCondition().hpMax - field().currentCondition().hp; }
    int dealt() { return field().condition.enemyHpMax - field().condition.enemyHp; }

    Lineup lineup = plainLineup();
    BlindScreen screen;

private:
    std::optional<Fight> _fight;
};

TEST_F(FightTest, ATappedAttackHurtsWhenItHitsEvenDuringAnEnemysAction)
{
    giveEnemy({});
    begin();
    step(10);
    tapButton(1);
    stepUntil(State::Special);
    EXPECT_EQ(dealt(), 250);
    stepUntil(State::BattleMain);
    step(1);
    EXPECT_EQ(dealt(), 250 + 500);
}

TEST_F(FightTest, AnEnemysActionTakesItsTimeAndALateEffectStillLands)
{
    giveEnemy({.kind = 1, .subKind = 2, .value = 2, .cutIn = 2, .presentation = 1});
    begin();
    stepUntil(State::Special);
    EXPECT_EQ(stepUntil(State::BattleMain), 20 + 130);
    step(19);
    EXPECT_EQ(lost(), 100);
    step(1);
    EXPECT_EQ(lost(), 100 + 800);
}

TEST_F(FightTest, AChargedBlowSparesThePartyUntilItFalls)
{
    giveEnemy({.kind = 1, .subKind = 4, .value = 10, .value2 = 2});
    begin();
    stepUntil(State::Special);
    stepUntil(State::BattleMain);
    EXPECT_EQ(stepUntil(State::Special), 3 * 21);  // the first hit after an action isn't counted
    EXPECT_EQ(lost(), 100);
    stepUntil(State::BattleMain);
    EXPECT_EQ(lost(), 100 + 4000);
}

TEST_F(FightTest, AWonStageEndsTheEnemysChargeAndHealsBySkill)
{
    giveEnemy({.kind = 1, .subKind = 4, .value = 10, .value2 = 9});
    lineup.parties[0].skills.victoryHeal = 0.5f;
    begin();
    stepUntil(State::Special);
    stepUntil(State::BattleMain);
    fight().debugEnemyKill();
    stepUntil(State::BattleWin);
    fight().endStage();
    EXPECT_EQ(lost(), 50);
    EXPECT_EQ(field().counters.hitCount, 0);
    fight().beginStage(1);
    fight().start();
    step(22);
    EXPECT_EQ(lost(), 150);
}

TEST_F(FightTest, TheHerosSpecialFromTheChargeToTheBlast)
{
    begin();
    fight().press(kHero);
    EXPECT_EQ(stepUntil(State::Special), 30);
    EXPECT_FALSE(screen.speedUp);
    EXPECT_NEAR(field().currentCondition().gauge, 20, 0.1);
    fight().release();
    stepUntil(State::BattleMain);
    EXPECT_TRUE(screen.speedUp);
    EXPECT_FALSE(field().battleLayerActive);

    stepUntil(State::SpecialEnd);
    const int before = dealt();
    stepUntil(State::BattleRestart);
    EXPECT_EQ(dealt() - before, 20000);  // five misses
    stepUntil(State::BattleMain);
    step(1);
    EXPECT_TRUE(field().battleLayerActive);
}

TEST_F(FightTest, ABossSpecialWaitsForTheFlyingBean)
{
    enemy().specials = {1};
    begin();
    BattleCondition condition = fight().condition();
    condition.enemyHp = 91'400;  // two exchanges before the special's window
    fight().resume(condition, {});
    fight().press(kHero);
    stepUntil(State::Special);
    fight().release();
    stepUntil(State::BattleMain);
    stepUntil(State::SpecialEnd);
}

TEST_F(FightTest, TheRushWaitsForABeanThatFliesDuringAnEnemysAction)
{
    giveEnemy({});
    queued = {100, 90};  // arms the rush, for 90 % of the enemy's hit points
    lineup.damageInterval = 1000;
    begin();
    fight().press(kHero);
    stepUntil(State::Special);
    fight().release();
    stepUntil(State::BattleMain);
    BattleCondition condition = fight().condition();
    condition.enemyHp = 89'000;
    fight().resume(condition, {.hitCount = 1});
    stepUntil(State::Special);
    stepUntil(State::BattleMain);
    stepUntil(State::SpecialEnd);
}

TEST_F(FightTest, AGuestsFreeUltimateIsNotTakenForTheHerosSpecial)
{
    Member& guest = lineup.parties[0].members[kGuest];
    guest.action = {.tapCost = 5, .canBeHeld = true, .chargeSeconds = 1};
    guest.ultimate = {
        .id = 1, .coolSeconds = 4, .presentation = {201, 201}, .effects = {{{3, 1, 0, 1, 10}}}};
    begin();
    fight().press(kGuest);
    stepUntil(State::Special);
    EXPECT_TRUE(screen.speedUp);
    EXPECT_EQ(stepUntil(State::BattleMain), 20 + 60 + 60 + 15 + 60);
    EXPECT_EQ(dealt(), 250 + 1000);
    EXPECT_EQ(field().currentCondition().gauge, 30);
    EXPECT_EQ(field().currentButtons()[kGuest].cool, 120);
}

TEST_F(FightTest, BossSpecialsComeInTheirWindowsAndCanBeDodged)
{
    enemy().specials = {1, 2, 3};
    begin();
    BattleCondition condition = fight().condition();
    condition.enemyHp = 55000;  // the first special's window has passed
    fight().resume(condition, {});
    EXPECT_EQ(stepUntil(State::BossSpecial), 2);
    step(5);
    fight().tap();
    stepUntil(State::BattleRestart);
    EXPECT_EQ(lost(), 400);  // four hits of the exchange, which goes on

    stepUntil(State::BattleMain);
    step(100);
    condition = fight().condition();
    condition.enemyHp = 30000;
    fight().resume(condition, {});
    stepUntil(State::BossSpecial);
    const int before = lost();
    stepUntil(State::BattleRestart);
    EXPECT_EQ(lost() - before, 400 + 800);
}

TEST_F(FightTest, AnAttackThatABossSpecialCutsShortHurtsAfterIt)
{
    lineup.stages[0].bossKind = BossKind::Dragon;
    enemy().specials = {4};
    lineup.damageInterval = 1000;
    begin();
    queued = {20};
    step(80);
    tapButton(1);
    stepUntil(State::BossSpecial);
    stepUntil(State::BattleMain);
    step(2);
    EXPECT_EQ(dealt(), 500);
}

TEST_F(FightTest, AConfusedMembersBlowThatTheRushCutsShortHurtsNobody)
{
    giveEnemy({.kind = 4, .target = 3, .subKind = 4, .value = 200, .seconds = 60});
    queued = {100, 90};
    begin();
    stepUntil(State::Special);
    stepUntil(State::BattleMain);
    while (field().attacking.none()) {
        step(1);
    }
    BattleCondition condition = fight().condition();
    condition.enemyHp = 89000;
    fight().resume(condition, {});
    stepUntil(State::HitRepeatedlyAction);
    stepUntil(State::BattleRestart);
    const int before = lost();
    stepUntil(State::BattleMain);
    step(2);
    EXPECT_EQ(lost(), before);
}

TEST_F(FightTest, APartyFelledByABossSpecialIsReplacedAndTheButtonsWork)
{
    lineup.parties.push_back(lineup.parties[0]);
    lineup.parties[0].totalDefence = 100;
    lineup.stages[0].bossKind = BossKind::Dragon;
    enemy().specials = {4};
    lineup.damageInterval = 1000;
    begin();
    queued = {20};
    EXPECT_EQ(stepUntil(State::BossSpecial), 89);
    stepUntil(State::MemberChange);
    stepUntil(State::BattleMain);
    step(2);
    tapButton(1);
    step(20);
    EXPECT_EQ(dealt(), 500);
    EXPECT_TRUE(screen.speedUp);
    EXPECT_EQ(fight().condition().memberChangeCount, 1);
}

TEST_F(FightTest, AbsurdCountsOfASavedFightDontOverflow)
{
    constexpr int kMost = std::numeric_limits<int>::max();
    lineup.parties.push_back(lineup.parties[0]);
    begin();
    BattleCondition saved = fight().condition();
    saved.memberChangeCount = kMost;
    fight().resume(saved, {.hitCount = kMost});
    fight().senderMemberChangeStart();
    step(1);
    stepUntil(State::BattleMain);
    step(100);
    EXPECT_GT(fight().condition().memberChangeCount, 0);
    EXPECT_GT(field().counters.hitCount, 0);
}

TEST_F(FightTest, TheRushIsWonByTappingAndLostByWaiting)
{
    for (const bool taps : {true, false}) {
        queued = {100, 90};
        begin();
        BattleCondition condition = fight().condition();
        condition.enemyHp = 89000;
        fight().resume(condition, {});
        stepUntil(State::HitRepeatedlyAction);
        while (fight().state() == State::HitRepeatedlyAction) {
            if (taps) fight().tap();
            step(1);
        }
        EXPECT_EQ(dealt(), taps ? 13000 : 11000);
        EXPECT_EQ(lost(), taps ? 0 : 800);
        step(100);
        EXPECT_EQ(fight().state(), State::BattleMain);
    }
}

TEST_F(FightTest, AChangeLocksTheButtonCarriesTheHerosAilmentsAndRestsTheOthers)
{
    lineup.parties.push_back(lineup.parties[0]);
    giveEnemy({.kind = 6, .target = 3, .subKind = 2, .seconds = 60});
    begin();
    stepUntil(State::Special);
    stepUntil(State::BattleMain);
    EXPECT_FALSE(fight().canChangeParty());
    step(15);
    fight().senderMemberChangeStart();
    stepUntil(State::MemberChange);
    stepUntil(State::BattleMain);
    EXPECT_EQ(field().currentAilments().having(Ailment::Silence).to_ulong(), 0b100001u);
    EXPECT_EQ(field().partyAilments[0].having(Ailment::Silence).to_ulong(), 0b001110u);

    step(31);
    EXPECT_FALSE(fight().canChangeParty());
    step(1);
    EXPECT_TRUE(fight().canChangeParty());
    step(120);
    EXPECT_EQ(field().otherCondition().hp, 9900 + 50);
}

TEST_F(FightTest, AThrownDrinkHealsThePartyThatLeaves)
{
    lineup.parties.push_back(lineup.parties[0]);
    begin();
    step(25);
    ASSERT_EQ(lost(), 100);
    tapButton(kHero);
    fight().senderMemberChangeStart();
    step(1);
    EXPECT_EQ(field().currentParty(), 1);
    EXPECT_EQ(field().otherCondition().hp, 10'000);
}

TEST_F(FightTest, ADrinkThatTheStagesEndCutsShortHealsBeforeTheNext)
{
    begin();
    step(21);
    tapButton(kHero);
    fight().debugEnemyKill();
    step(2);
    ASSERT_EQ(fight().state(), State::BattleWin);
    fight().endStage();
    EXPECT_EQ(lost(), 100);
    fight().beginStage(1);
    EXPECT_EQ(lost(), 0);
}

TEST_F(FightTest, AHealingBeanThatTheStagesEndCutsShortHealsAsMuch)
{
    lineup.hero.beanHeals = true;
    begin();
    BattleCondition condition = fight().condition();
    condition.partyCondition[0].hp = 1000;
    fight().resume(condition, {});
    fight().press(kHero);
    stepUntil(State::Special);
    fight().release();
    stepUntil(State::BattleMain);
    fight().debugEnemyKill();
    stepUntil(State::BattleWin);
    fight().endStage();
    EXPECT_GE(lost(), 9000);
    fight().beginStage(1);
    EXPECT_EQ(lost(), 0);
}

TEST_F(FightTest, ARevivalBySkillRestoresItsShareAndCures)
{
    lineup.parties[0].skills.reviveChance = 30;
    lineup.parties[0].skills.reviveRatio = 0.25f;
    giveEnemy({.kind = 1, .subKind = 1, .value = 100, .value2 = 1, .seconds = 60});
    begin();
    for (const int roll : {29, 30}) {
        stepUntil(State::GameOver);
        queued = {roll};
        EXPECT_EQ(fight().fall(), roll == 29);
        fight().cure();
        fight().revive();
        fight().restart();
        EXPECT_EQ(field().currentCondition().hp, roll == 29 ? 2500 : 10000);
        EXPECT_FALSE(marksOf(field()).party.poisoned);
    }
}

TEST_F(FightTest, ASaveThatNamesASecondPartyWhereThereIsNoneIsMended)
{
    begin();
    BattleCondition condition = fight().condition();
    condition.currentParty = 7;
    condition.partyCondition[1] = condition.partyCondition[0];
    fight().resume(condition, {});
    fight().debugPlayerKill();
    stepUntil(State::GameOver);
}

// Any action, ultimate skill and special, with values far beyond the sensible ones.
Lineup wildLineup(unsigned seed)
{
    std::mt19937 random(seed);
    const auto upTo = [&](int most) { return static_cast<int>(random() % (most + 1)); };
    const auto value = [&] { return static_cast<float>(upTo(160)); };
    const auto presentation = [&] { return upTo(2) * 100 + upTo(8); };

    Lineup lineup = plainLineup();
    lineup.hero = {.beanHeals = upTo(1) == 0, .gaugeMax = 30, .gaugeSpeed = 300};
    lineup.damageInterval = upTo(3) * 10;
    for (Member& member : lineup.parties[0].members) {
        member.action = {upTo(1) == 0, member.action.tapCost, 1, 30, true, upTo(15), upTo(2)};
        member.ultimate = {
            .id = unsigned(upTo(1)), .presentation = {presentation()}, .seconds = upTo(5)};
        for (_UrSkillData::Effect& effect : member.ultimate.effects) {
            effect = {upTo(4), upTo(4),     upTo(3), upTo(1) ? upTo(8) : upTo(15),
                      value(), value() / 50};
        }
    }
    if (upTo(1) == 0) lineup.parties.push_back(lineup.parties[0]);
    for (Stage& stage : lineup.stages) {
        stage.bossKind = static_cast<BossKind>(upTo(5));
        for (Enemy& enemy : stage.enemies) {
            enemy.defence /= 4;
            enemy.specials = {upTo(3), upTo(7)};
            for (unsigned id = 1; id <= 3; ++id) {
                enemy.actions.push_back({.id = id,
                                         .kind = upTo(11),
                                         .target = upTo(5),
                                         .targets = upTo(7),
                                         .subKind = upTo(5),
                                         .value = value(),
                                         .value2 = value() / 50,
                                         .seconds = upTo(8),
                                         .cycle = {3 + upTo(9), upTo(3)},
                                         .cutIn = upTo(2),
                                         .presentation = presentation()});
                if (enemy.actions.back().kind == 2)
                    enemy.actions.back().cycle[0] = 0;  // heals once
            }
        }
    }
    return lineup;
}

TEST(RandomFingers, NoLineupHangsAFightOrBreaksItsBounds)
{
    int cleared = 0;
    for (unsigned seed = 0; seed < 500; ++seed) {
        const RandomFingers::Result result = RandomFingers(wildLineup(seed), seed).play(2);
        ASSERT_EQ(result.fault, "") << "seed " << seed;
        cleared += result.cleared;
    }
    EXPECT_GT(cleared, 100);
    EXPECT_LT(cleared, 500);
}

}  // namespace
}  // namespace battle
