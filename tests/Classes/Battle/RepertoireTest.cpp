// Everything that enemies and members can do, played once in the whole game. With VELNOR_SHOTS each
// leaves a picture.

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "Classes/Battle/Rules/Buttons.h"
#include "Classes/Battle/Rules/Upkeep.h"
#include "tests/Classes/Battle/PlayedRun.h"

namespace {

using battle::State;
using std::to_string;

constexpr int kUltimateColumn = 21;  // of a monster
constexpr int kDefenceColumn = 11;

TEST(RepertoireTest, TheTrainingGroundShowsEveryActionAndAilment)
{
    std::bitset<battle::kAilments> ailments;
    for (const unsigned dungeon : {10121, 10122, 10123, 10124}) {
        PlayedRun game;
        game.start();
        game.enter(dungeon, {.twoParties = true});
        game.stepUntil(State::BattleMain);
        std::set<unsigned> unseen;
        for (const _ActionData& action : game.field().stage.enemies[0].actions) {
            unseen.insert(action.id);
        }
        while (!unseen.empty()) {
            game.waitUntil(
                [&] { return game.isIn(State::Special) || game.isIn(State::BattleWin); });
            ASSERT_TRUE(game.isIn(State::Special)) << "never played: action " << *unseen.begin();
            const unsigned action = game.field().previousAction;
            unseen.erase(action);
            game.waitUntil([&] { return !game.isIn(State::Special); });
            game.step(21);
            game.shot("after-action-" + to_string(action));
            ailments |= marksOf(game.field()).ailments;
        }
    }
    ailments.set(static_cast<int>(battle::Ailment::Unused));
    EXPECT_TRUE(ailments.all()) << ailments;
}

TEST(RepertoireTest, EveryUltimateSkillIsChargedPlayedAndEnds)
{
    constexpr unsigned kLeader = 105;
    constexpr int kCutInFrame = 45;
    constexpr int kEffectFrame = 110;
    PlayedRun game;
    game.world.set("define", "DAMAGE_INTERVALS", 100000);
    game.world.set("master/2", {0, 100094}, kDefenceColumn, 10'000'000);
    game.world.set("stages", {0, 1322}, 1, 100094);
    for (const standin::Row& skill : game.world.rows("master/11")) {
        SCOPED_TRACE("skill " + skill[0]);
        game.world.set("master/2", {0, kLeader}, kUltimateColumn, skill[0]);
        game.record.set("user_chara", chara::kActionPoints, 99);
        game.start();
        game.enter(1322);
        game.waitUntil([&] {
            return game.field().currentButtons()[1].chargeReady &&
                   game.field().currentButtons()[1].tapReady;
        });
        game.fight().press(1);
        game.stepUntil(State::Special);
        game.fight().release();
        game.step(kCutInFrame);
        game.shot("cut-in-" + skill[0]);
        game.step(kEffectFrame - kCutInFrame);
        game.shot("ultimate-" + skill[0]);
        game.stepUntil(State::BattleMain);
        game.step(30);
        game.shot("after-ultimate-" + skill[0]);
        EXPECT_GT(game.field().currentButtons()[1].lock, 0);
        game.retire();
    }
}

TEST(RepertoireTest, AnUltimateSealsItsOwnPartyOrTribeForItsOwnSeconds)
{
    constexpr unsigned kUndeadLeader = 105;
    constexpr int kSealSteps = 5 * battle::kStepsPerSecond;
    // The leader is the party's only undead.
    for (const auto& [skill, sealed] : {std::pair{103, 6}, {104, 1}}) {
        PlayedRun game;
        game.world.set("define", "DAMAGE_INTERVALS", 100000);
        game.world.set("master/2", {0, kUndeadLeader}, kUltimateColumn, skill);
        game.start();
        game.enter(PlayedRun::kTrainingDungeon);
        game.stepUntil(State::BattleMain);
        game.waitUntil([&] { return invitesLongPush(game.field(), 1); });
        game.fight().press(1);
        game.stepUntil(State::Special);
        game.fight().release();
        game.stepUntil(State::BattleMain);
        game.step(kSealSteps - 5);
        game.shot("sealed-" + to_string(skill));
        EXPECT_EQ(game.sees("iconX.png"), sealed);
        game.step(10);
        EXPECT_EQ(game.sees("iconX.png") + game.sees("iconSkillSealed.png"), 0);
    }
}

// Taps as each bar's end is about to reach the target.
void playTimingGame(PlayedRun& game)
{
    using battle::TimingGame;
    game.waitUntil([&] { return game.fight().timingGame() != nullptr; });
    game.waitUntil([&] {
        const TimingGame& timing = *game.fight().timingGame();
        const auto bar = std::ranges::find(timing.bars(), true, &TimingGame::Bar::active);
        if (bar != timing.bars().end() && bar->x + TimingGame::leadOf(bar->number) < 30)
            game.fight().tap();
        return timing.isOver();
    });
}

TEST(RepertoireTest, TheHerosBeanHurtsOrHealsAndGivesTheButtonsBack)
{
    for (const auto& [avatar, heals] : {std::pair{1, false}, {3, true}}) {
        PlayedRun game;
        game.record.set("user_chara", chara::kAvatar, avatar);
        game.start();
        game.enter(PlayedRun::kTrainingDungeon);
        game.stepUntil(State::BattleMain);
        game.waitUntil([&] { return game.field().currentCondition().gauge > 12; });
        game.stepUntil(State::BattleMain);
        EXPECT_EQ(game.field().getNowPartyTouchAction(battle::kHero).chargeCost, 10);
        game.fight().press(battle::kHero);
        game.waitUntil([&] { return game.field().currentButtons()[battle::kHero].charge > 20; });
        game.shot("charging");
        playTimingGame(game);
        game.fight().release();
        game.step(15);
        game.shot("timing-game-over-" + to_string(avatar));
        game.stepUntil(State::BattleMain);
        EXPECT_GE(game.field().specialScore, 75);

        const battle::BattleCondition before = game.field().condition;
        game.waitUntil(
            [&] { return game.field().battleLayerActive || game.isIn(State::BattleWin); }, 150);
        game.shot("bean-" + to_string(avatar));
        EXPECT_EQ(game.field().currentCondition().hp > before.partyCondition[0].hp, heals);
        EXPECT_EQ(before.enemyHp - game.field().condition.enemyHp > 200'000, !heals);
    }
}

TEST(RepertoireTest, EachLargeBossAppearsTalksAndHasASpecialDodgedAndOneSuffered)
{
    for (const unsigned dungeon : {10131, 10132, 10133, 10134}) {
        const std::string name = "boss-" + to_string(dungeon);
        SCOPED_TRACE(name);
        PlayedRun game({.tall = dungeon % 2 == 0});
        game.world.set("define", "DAMAGE_INTERVALS", 100000);
        game.start();
        game.enter(dungeon);
        game.winStage();
        game.waitFor("appearFont.png");
        game.stepUntil(State::BossBattleDialog);
        game.step(30);
        game.shot(name + "-talk");
        const auto speaker = game.nodes("serifBg.png");
        ASSERT_EQ(speaker.size(), 1u);
        EXPECT_GT(speaker[0]->opacity(), 0);

        for (const bool dodges : {true, false}) {
            game.stepUntil(State::BossSpecial);
            game.step(5);
            game.shot(name + "-special");
            if (dodges) game.tap(game.find("actionButton.png"));
            game.waitFor(dodges ? "actionResultGood.png" : "actionResultToBad.png");
            game.step(10);
            game.shot(name + (dodges ? "-dodged" : "-struck"));
            EXPECT_EQ(game.field().currentCondition().hp == game.field().currentCondition().hpMax,
                      dodges);
            game.stepUntil(State::BattleMain);
        }
        game.winStage();
        game.step(130);
        game.shot(name + "-won");
        game.stepUntil(State::ResultWait);
    }
}

}  // namespace
