// The fight in the whole game. The rules have their own tests, and so have the results.

#include <gtest/gtest.h>

#include <random>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/Server.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/PartyRules.h"
#include "GameLibs/UserData/Rules/Power.h"
#include "tests/Classes/Battle/PlayedRun.h"
#include "tests/engine/FingerEvent.h"

namespace {

using battle::State;

constexpr unsigned kFirstDungeon = 1;
constexpr unsigned kEasyDungeon = 2;  // three stages
constexpr unsigned kHardDungeon = 1322;
constexpr unsigned kTwoPartyDungeon = 10051;
constexpr unsigned kLargeBossDungeon = 10131;  // two stages

constexpr char kContinue[] = "/user_adventure_result/continue.php";
constexpr char kClear[] = "/user_adventure_result/clear.php";

int hp()
{
    return PlayedRun::field().currentCondition().hp;
}

int enemyHp()
{
    return PlayedRun::field().condition.enemyHp;
}

// The first monster whose button attacks and is ready.
int readyAttacker()
{
    for (int member = battle::kFirstMonster; member < battle::kMembers; ++member) {
        const battle::_buttonState& button = PlayedRun::field().currentButtons()[member];
        const bool attacks = !PlayedRun::field().getNowPartyTouchAction(member).drinks;
        if (attacks && button.tapReady && button.cool == 0) return member;
    }
    return battle::kNobody;
}

constexpr int kHealer = 12;

// Begins a fight led by a healer, with this weapon or skill.
void fightUnderHealer(PlayedRun& game, std::size_t column, int value)
{
    game.record.set("monsters", {standin::kKey, kHealer}, column, value);
    game.record.set("parties", {0, 1}, 1, kHealer);
    game.start();
    game.enter(kEasyDungeon);
    game.stepUntil(State::BattleMain);
}

TEST(BattleSceneTest, ANewcomerIsTaughtAndWinsTheFirstDungeon)
{
    PlayedRun game({.player = "new"});
    game.record.set("user_data", userData::kTutorialStep, 2);
    game.start();
    game.enter(kFirstDungeon);
    game.waitFor("skipButton.png");
    game.step(40);
    game.shot("battle-lesson");
    game.tap("skipButton.png");
    while (game.isIn(State::Entry)) {
        for (const char* const button : {"閉じる", "次へ"}) {
            if (CommonPopUp::getInstance().state() == CommonPopUp::Open && game.sees(button) &&
                !CommonPopUp::getInstance().hasProgress()) {
                game.tap(button);
            }
        }
        game.step();
    }
    EXPECT_EQ(game.record.number("user_data", userData::kTutorialStep), 3);

    game.stepUntil(State::BattleMain);
    EXPECT_EQ(game.sees("lifeGaugeEnemy.png"), 1);
    game.stepUntil(State::ResultWait);  // without a finger
    game.waitUntil([&] { return !game.scene(); });
    EXPECT_EQ(game.asked(kClear), 1);
    EXPECT_EQ(game.asked("/user_adventure_result/add_game_over_count.php"), 0);
    EXPECT_FALSE(game.savedFile("11.dat") || game.savedFile("19.dat"));
}

// Its sword brings a command that strikes, and its skill turns the button into a drink.
TEST(BattleSceneTest, AButtonThatHealsIsntCalledAfterABlow)
{
    constexpr int kSword = 36;
    PlayedRun game;
    fightUnderHealer(game, standin::ownMonster::kWeapon, kSword);
    game.shot("healing-sword");
    const battle::TouchAction& action = game.field().getNowPartyTouchAction(battle::kFirstMonster);
    EXPECT_TRUE(action.drinks);
    EXPECT_FALSE(game.reads("なぎはらい"));
}

TEST(BattleSceneTest, ThePartysPageAndTheAreasCampaignsKeepTheirPromises)
{
    constexpr int kWorldsCoil = 45;  // lengthens the gauge for everybody
    constexpr int kArea = 23;        // where the party fights
    PlayedRun game;
    // The campaigns: all tribes have twice their power, and the gauge fills 20 % faster.
    game.world.set("settings/5", {0, "harvest"}, 1, "1_2_3_4_5_6_7_8");
    game.world.set("settings/5", {0, "harvest"}, 5, kArea);
    game.world.set("settings/12", {0, "harvest"}, 3, kArea);
    fightUnderHealer(game, standin::ownMonster::kSkill, kWorldsCoil);
    EXPECT_EQ(game.field().member(battle::kFirstMonster).attack,
              2 * getAtk(game.user(), kHealer, {.inAdventure = true}));

    const PartyFigures page = partyFigures(game.user(), false, true);
    const auto& party = game.field().currentCondition();
    EXPECT_EQ(party.gaugeMax, page.gauge);
    game.waitUntil([&party] { return party.gauge > 0; });
    const float before = party.gauge;
    game.step();
    const float perSecond = (party.gauge - before) * engine::kStepsPerSecond;
    constexpr float kUsual = 18 / 13.f;  // points a second, where the page shows speed 1
    EXPECT_NEAR(perSecond / kUsual, page.gaugeSpeed * 1.2f, 0.02);
}

TEST(BattleSceneTest, ATapAttacksAndHurtsAtTheHitAndSlidingOffDoesNothing)
{
    PlayedRun game;
    game.world.set("define", "DAMAGE_INTERVALS", 100000);
    game.start();
    game.enter(kHardDungeon);
    game.stepUntil(State::BattleMain);
    game.waitUntil([] { return readyAttacker() != battle::kNobody; });
    const engine::Vec button = game.buttonPlace(readyAttacker());
    const int before = enemyHp();

    game.drag(button, {button.x, 400}, 2);
    game.step(60);
    EXPECT_EQ(enemyHp(), before);

    game.tap(button);
    EXPECT_EQ(enemyHp(), before);
    game.step(60);
    EXPECT_LT(enemyHp(), before);
    EXPECT_EQ(game.heard("se45.wav"), 1);
}

// The system numbers its fingers on from touch to touch.
TEST(BattleSceneTest, AFingerOnTheGlassAttacksHoldsDodgesAndTapsTheRush)
{
    PlayedRun game;
    SDL_FingerID finger = 7;
    const auto tap = [&](engine::Vec place) {
        game.receive(fingerEvent(SDL_FINGERDOWN, ++finger, place));
        game.receive(fingerEvent(SDL_FINGERUP, finger, place));
    };
    game.world.set("define", "DAMAGE_INTERVALS", 100000);
    game.start();
    engine::display().setFrameSize({640, 1100});  // 35 points of border above and below the picture
    game.enter(kLargeBossDungeon);
    game.stepUntil(State::BattleMain);

    game.waitUntil([] { return readyAttacker() != battle::kNobody; });
    const int before = enemyHp();
    tap(game.buttonPlace(readyAttacker()));
    game.waitUntil([&] { return enemyHp() < before; }, 60);

    game.waitFor("長押しで発動");
    game.receive(fingerEvent(SDL_FINGERDOWN, ++finger, game.buttonPlace(battle::kHero)));
    game.waitUntil([&] { return game.fight().timingGame() != nullptr; });
    game.receive(fingerEvent(SDL_FINGERUP, finger, game.buttonPlace(battle::kHero)));
    game.waitUntil([&] { return !game.fight().timingGame()->bars().empty(); });
    tap({160, -20});
    EXPECT_EQ(game.fight().timingGame()->results().size(), 1u) << "tapped too early";

    game.skipTo(2);
    game.stepUntil(State::BossSpecial);
    game.step(5);
    tap(game.find("actionButton.png"));
    game.waitFor("actionResultGood.png");
    game.stepUntil(State::BattleMain);

    battle::BattleCondition nearlyBeaten = game.fight().condition();
    nearlyBeaten.enemyHp = nearlyBeaten.enemyHpMax / 4;
    while (!game.isIn(State::HitRepeatedlyAction)) {  // one stage in ten has a rush
        game.fight().resume(nearlyBeaten, {});
        game.fight().beginStage(1);
        game.fight().start();
        game.step(2);
    }
    game.waitFor("actionButton.png");
    for (int taps = 0; game.sees("actionButton.png"); ++taps) {
        ASSERT_LT(taps, 10);
        tap(game.find("actionButton.png"));
    }
    game.waitFor("actionResultSuccess.png");
}

TEST(BattleSceneTest, AKilledRunResumesItsStageWithButtonsAndLoot)
{
    PlayedRun game;
    game.start();
    game.enter(kEasyDungeon);
    game.winStage();
    game.stepUntil(State::BattleStart);
    game.step(5);
    const int opening = hp();
    const std::string panel = game.texts();
    game.waitUntil([&] { return hp() < opening; });

    game.start();
    game.stepUntil(State::BattleStart);
    game.step(5);
    EXPECT_EQ(game.scene()->stageNo(), 2);
    EXPECT_EQ(hp(), opening);
    EXPECT_EQ(game.texts(), panel);
    EXPECT_FALSE(game.user().master.actions.records().empty()) << "no enemy could act";
}

TEST(BattleSceneTest, AFeatherPaysOneRevivalThoughItsReplyIsLostAndThenThePlayerGivesUp)
{
    PlayedRun game;
    game.start();
    game.enter(kHardDungeon);
    const long feathers = game.record.items(game.kFeather);
    const long stones = game.record.stones();
    const long gold = game.record.gold();

    game.fall();
    game.server.spoil(kContinue, {.cut = true, .times = 1});
    game.tap("復活する");
    game.stepUntil(State::BattleRestart);
    EXPECT_EQ(hp(), game.field().currentCondition().hpMax);
    EXPECT_EQ(game.asked(kContinue), 2);
    EXPECT_EQ(game.record.items(game.kFeather), feathers - 1);
    EXPECT_EQ(UserData::getInstance().items.getItemNum(game.kFeather), feathers - 1);
    EXPECT_EQ(game.record.stones(), stones);

    game.fall();
    game.tap("キャンセル");
    game.waitUntil([&] { return !game.scene(); });
    EXPECT_EQ(game.place(), place::kBattleResultTreasure);
    EXPECT_EQ(game.asked(kClear), 0);
    EXPECT_EQ(game.asked("/user_adventure_result/add_game_over_count.php"), 2);
    EXPECT_EQ(game.record.gold(), gold);
}

TEST(BattleSceneTest, ARevivalThatTheServerHasChargedTwiceIsBookedTwice)
{
    for (const int stones : {9, 1}) {  // after the last one the server refuses the repetition
        PlayedRun game;
        game.record.remove("items", {standin::kKey, game.kFeather});
        game.record.set("user_data", userData::kPaidStones, 0);
        game.record.set("user_data", userData::kFreeStones, stones);
        game.start();
        game.enter(kHardDungeon);
        game.fall();
        game.server.spoil(kContinue, {.cut = true, .times = 1});
        game.tap("復活する");
        game.waitUntil([&] { return game.asked(kContinue) == 1; });
        game.record.clear("continued");  // the server forgets that it was paid
        game.stepUntil(State::BattleRestart);
        EXPECT_EQ(game.record.stones(), std::max(stones - 2, 0));
        EXPECT_EQ(UserData::getInstance().me.stones(), game.record.stones());
    }
}

TEST(BattleSceneTest, ARevivalIsRepeatedOnceAndThenOnlyAsThePlayerWishes)
{
    PlayedRun game;
    game.start();
    game.enter(kHardDungeon);
    game.fall();
    game.server.spoil(kContinue, {.cut = true});
    game.tap("復活する");
    game.waitFor("もう一度");
    game.step(300);
    EXPECT_EQ(game.asked(kContinue), 2);
    game.server.heal(kContinue);
    game.tap("もう一度");
    game.stepUntil(State::BattleRestart);
    EXPECT_EQ(game.asked(kContinue), 3);
}

TEST(BattleSceneTest, ARevivalWaitsForTheEndOfATunnel)
{
    PlayedRun game;
    game.start();
    game.enter(kHardDungeon);
    game.fall();
    const std::string server = serverHost();
    setServerHost("localhost:1");  // where nobody listens
    game.tap("復活する");
    game.step(900);
    EXPECT_FALSE(game.sees("もう一度"));
    game.server.spoil(kContinue, {.cut = true, .times = 1});  // at its end the line is poor
    setServerHost(server);
    game.stepUntil(State::BattleRestart);
    EXPECT_EQ(game.asked(kContinue), 2);
}

TEST(BattleSceneTest, ASkillRevivesThePartyInPartAndForNothing)
{
    constexpr int kRisingSkill = 34;  // with half of the hit points
    constexpr int kChanceColumn = 5;  // of a skill
    constexpr int kSkillColumn = 6;   // of an owned monster
    PlayedRun game;
    game.world.set("master/8", {0, kRisingSkill}, kChanceColumn, 100);
    game.record.set("monsters", {standin::kKey, 1}, kSkillColumn, kRisingSkill);
    game.start();
    game.enter(kHardDungeon);
    const long feathers = game.record.items(game.kFeather);

    game.fall();
    game.stepUntil(State::BattleRestart);
    game.shot("revived-by-skill");
    EXPECT_NEAR(hp(), game.field().currentCondition().hpMax / 2, 1);
    EXPECT_EQ(game.asked(kContinue), 0);
    EXPECT_EQ(UserData::getInstance().items.getItemNum(game.kFeather), feathers);
}

TEST(BattleSceneTest, AKillBringsTheRevivalPopupBackUnlessTheRevivalWasPaid)
{
    PlayedRun game;
    game.record.remove("items", {standin::kKey, game.kFeather});
    game.record.set("user_data", userData::kPaidStones, 0);
    game.record.set("user_data", userData::kFreeStones, 1);  // the last one
    game.start();
    game.enter(kHardDungeon);
    game.fall();
    game.waitFor("復活する");

    game.start();
    game.tap("復活する");
    game.waitUntil([] { return hp() > 0; });
    EXPECT_EQ(UserData::getInstance().me.stones(), 0);

    game.start();
    game.stepUntil(State::BattleMain);
    game.step(10);
    EXPECT_GT(hp(), 0);
    EXPECT_EQ(game.record.stones(), 0);
}

TEST(BattleSceneTest, WithoutTheMeansStonesAreBoughtForTheRevivalOrTheRunEnds)
{
    for (const bool buys : {true, false}) {
        PlayedRun game;
        game.record.clear("items");
        game.record.set("user_data", userData::kPaidStones, 0);
        game.record.set("user_data", userData::kFreeStones, 0);
        game.start();
        game.enter(kHardDungeon);
        game.fall();
        game.waitFor("魔王石を買う");
        game.step(10);
        game.shot("revival-without-stones");
        game.tap("魔王石を買う");
        game.step(20);
        game.shot("revival-store");
        game.tap(buys ? "buttonBuyStone1.png" : "キャンセル");
        game.waitUntil([&] {
            if (GameData::getInstance().bonusProduct != 0 && game.sees("閉じる"))
                game.tap("閉じる");
            return game.isIn(buys ? State::BattleMain : State::ResultWait);
        });
        EXPECT_EQ(game.asked(kContinue), buys ? 1 : 0);
        EXPECT_EQ(UserData::getInstance().me.stones(), game.record.stones());
    }
}

TEST(BattleSceneTest, AHeroWhoIsBlownAwayOrStoneStillThrowsTheRevivalItem)
{
    using battle::Ailment;
    for (const auto& [kind, ailment] : {std::pair{10, Ailment::BlownAway}, {4, Ailment::Stone}}) {
        PlayedRun game;
        game.world.add("master/16-actions",
                       {999, kind, 3, 0, 1, 0, 0, 99, "test", 0, 0, 0, 0, 0, 0, "0_1", 1, 0, 0, 0});
        game.world.set("master/02-monsters", {0, 100094}, 21, 999);
        game.world.set("stages", {0, kHardDungeon}, 1, 100094);
        game.start();
        game.enter(kHardDungeon);
        game.waitUntil([&, ailment = ailment] {
            return game.field().currentAilments().has(battle::kHero, ailment);
        });
        game.fall();
        game.tap("復活する");
        game.stepUntil(State::BattleMain);
        EXPECT_TRUE(game.field().currentAilments().canAct(battle::kHero));
        game.expectServersBooks();
    }
}

TEST(BattleSceneTest, TwoPartiesTakeTurnsAndResumeWithTheOneThatFought)
{
    PlayedRun game;
    game.start();
    game.enter(kTwoPartyDungeon, {.twoParties = true});
    game.stepUntil(State::BattleMain);
    game.step(2);
    const std::string firstPanel = game.texts();
    game.tap("memberChangeCircle.png");
    EXPECT_TRUE(game.isIn(State::MemberChange));
    game.stepUntil(State::BattleMain);
    game.tap("memberChangeCircle.png");
    EXPECT_TRUE(game.isIn(State::BattleMain)) << "locked";
    EXPECT_NE(game.texts(), firstPanel);
    const UserData& user = UserData::getInstance();
    const _UserMonsterData& ace = user.monsters.find(user.parties.data().row(true)[0]);
    EXPECT_EQ(game.sees(user.master.monsters.find(ace.monsterId).name), 1);
    game.skipTo(2);

    game.start();
    game.stepUntil(State::BattleMain);
    EXPECT_EQ(game.field().currentParty(), 1);
    game.fight().debugPlayerKill();
    game.stepUntil(State::MemberChange);
    game.stepUntil(State::BattleMain);
    game.retire();
    game.settle();
    EXPECT_EQ(game.sent("/data_mining/aggregate_member_change.php", "change_num"), "2");
}

TEST(BattleSceneTest, APartyFelledInABossSpecialIsReplacedAndTheButtonsWork)
{
    PlayedRun game;
    game.start();
    game.enter(kTwoPartyDungeon, {.twoParties = true});
    game.skipTo(static_cast<int>(game.field().lineup.stages.size()));
    game.stepUntil(State::BossSpecial);
    ASSERT_EQ(game.field().currentParty(), 0);
    game.fight().debugPlayerKill();
    game.stepUntil(State::MemberChange);
    game.stepUntil(State::BattleMain);
    EXPECT_EQ(game.field().currentParty(), 1);
    game.waitUntil([&] { return game.isIn(State::BattleMain) && game.field().battleLayerActive; },
                   5);
}

TEST(BattleSceneTest, TheHourglassDoublesTheSpeedExceptInTheTimingGame)
{
    const auto framesToTheFirstWin = [](bool hourglass) {
        PlayedRun game;
        game.start();
        game.enter(kEasyDungeon, {.hourglass = hourglass});
        game.stepUntil(State::BattleMain);
        return game.stepUntil(State::StageInit);
    };
    EXPECT_NEAR(framesToTheFirstWin(true) * 2, framesToTheFirstWin(false), 3);

    PlayedRun game;
    game.world.set("define", "DAMAGE_INTERVALS", 100000);
    game.start();
    const long hourglasses = game.record.items(game.kHourglass);
    game.enter(kHardDungeon, {.hourglass = true});
    game.waitUntil([&] { return game.sees("長押しで発動") > 0; });
    game.play("0 down 80 188");
    game.waitUntil([&] { return game.fight().timingGame() != nullptr; });
    game.play("0 up 80 188");
    game.step(50);
    game.shot("timing-game");
    EXPECT_EQ(game.speedOfActions(), 1);
    game.stepUntil(State::SpecialEnd);
    EXPECT_EQ(game.speedOfActions(), 2);

    game.start();
    EXPECT_EQ(game.speedOfActions(), 2);
    game.stepUntil(State::BattleMain);
    game.retire();
    game.settle();
    EXPECT_EQ(game.speedOfActions(), 1);
    EXPECT_EQ(game.record.items(game.kHourglass), hourglasses - 1);
    EXPECT_EQ(UserData::getInstance().items.getItemNum(game.kHourglass), hourglasses - 1);
}

TEST(BattleSceneTest, ARefusedRevivalLeadsToTheTitleAtNormalSpeedAndKeepsTheRun)
{
    PlayedRun game;
    game.start();
    game.enter(kHardDungeon, {.hourglass = true});
    game.fall();
    game.server.spoil(kContinue, {.refusal = {"PARAM_ERROR"}, .times = 1});
    game.tap("復活する");
    game.tap("タイトルへ");
    game.waitUntil([&] { return !game.scene(); });
    game.step(30);
    EXPECT_EQ(game.speedOfActions(), 1);
    EXPECT_TRUE(game.savedFile("11.dat"));
    game.play("start");
    game.goTo(place::kHome);
    EXPECT_EQ(game.asked(kContinue), 1);  // who has left isn't revived, and pays for nothing
}

TEST(BattleSceneTest, ComingBackAndTheBackKeyHoldTheFightBehindTheRetirePopup)
{
    PlayedRun game;
    game.start();
    game.enter(kHardDungeon);
    game.stepUntil(State::BattleMain);
    for (const bool byKey : {false, true}) {
        game.step(30);
        byKey ? game.pressBack() : game.leaveFor(5);
        game.waitFor("Battle 1 / 8");
        const std::pair held{hp(), enemyHp()};
        game.step(100);
        game.tap("再開する");
        game.stepUntil(State::BattleMain);
        EXPECT_EQ(std::pair(hp(), enemyHp()), held);
    }

    game.retire();
    game.settle();
    EXPECT_EQ(game.place(), place::kDungeonSelect);
    EXPECT_FALSE(game.savedFile("11.dat") || game.savedFile("19.dat"));
    EXPECT_FALSE(ViewAnime::getInstance()->isPaused());
}

TEST(BattleSceneTest, ADoubleTapDoesntGiveUpTheRun)
{
    PlayedRun game;
    game.start();
    game.enter(1);
    game.stepUntil(PlayedRun::State::BattleMain);
    game.tap("retireButton.png");
    game.waitFor("あきらめる");
    game.step(10);
    const engine::Vec giveUp = game.find("あきらめる");
    game.tap(giveUp);
    game.step(3);
    game.tap(giveUp);  // by now the second question's button
    game.step(20);
    EXPECT_TRUE(game.sees("キャンセル"));
    game.tap("あきらめる");
    game.waitUntil([&] { return !game.scene(); });
}

TEST(BattleSceneTest, TheBossTalksUntilTheDungeonIsCleared)
{
    constexpr unsigned kDungeonWithTalk = 125;
    for (const bool repeats : {false, true}) {
        PlayedRun game;
        game.start();
        UserData::getInstance().settings.repeatDialogues = repeats;
        game.enter(kDungeonWithTalk);
        game.skipTo(3);
        game.winStage();
        game.stepUntil(State::BossBattleStart);
        game.step(30);
        EXPECT_EQ(game.isIn(State::BossBattleDialog), repeats);
    }
}

TEST(BattleSceneTest, AHeroTalksUntilHeHasBeenMet)
{
    constexpr unsigned kCamp = 20;
    constexpr unsigned kHero = 100012;
    for (const bool isMet : {false, true}) {
        PlayedRun game;
        game.world.set("master/4", {0, kCamp}, standin::dungeon::kStages, 2);
        game.record.clear("heroes");
        if (isMet) game.record.add("heroes", {kHero});
        game.start();
        UserData::getInstance().settings.repeatDialogues = 0;
        game.enter(kCamp, {.heroAsBoss = true});
        game.winStage();
        game.stepUntil(State::BossBattleStart);
        game.step(60);
        game.shot("hero-talk");
        EXPECT_EQ(game.isIn(State::BossBattleDialog), !isMet);
    }
}

TEST(BattleSceneTest, AnEventTalksAtTheFirstEntryAndOfARareMonsterUntilItHasBeenMet)
{
    constexpr unsigned kContest = 10021;
    constexpr unsigned kGoldenSparrow = 100121;
    const auto statesUntilTheFight = [](PlayedRun& game) {
        std::vector<State> states;
        game.enter(kContest, {.rareFirstStage = true});
        game.waitUntil([&] {
            const State state = game.scene()->state();
            if (states.empty() || states.back() != state) states.push_back(state);
            if (game.sees("skipButton.png")) EXPECT_FALSE(game.sees("rareCharaAppearFont.png"));
            game.skipTalk();
            return state == State::BattleStart;
        });
        return states;
    };
    using enum State;

    PlayedRun game;
    game.record.clear("heroes");
    game.start();
    UserData::getInstance().settings.repeatDialogues = 0;
    UserData::getInstance().adventure.adventureData.dungeonStates[kContest] =
        define("USER_ADVENTURE_STATE_NEW");
    EXPECT_EQ(statesUntilTheFight(game),
              std::vector({Entry, EventEntryDialog, StageInit, BossBattleDialog, BattleStart}));
    game.retire();

    game.record.add("heroes", {kGoldenSparrow});
    game.start();
    UserData::getInstance().settings.repeatDialogues = 0;
    EXPECT_EQ(statesUntilTheFight(game),
              std::vector({Entry, StageInit, BossEncount, BossBattleStart, BattleStart}));
}

TEST(BattleSceneTest, OnlyTheFirstClearOfAnAreasLastDungeonHasTheBanner)
{
    constexpr unsigned kLastOfItsArea = 20;
    for (const auto& [dungeon, isFirst] :
         {std::pair{kLastOfItsArea, true}, {kLastOfItsArea, false}, {kEasyDungeon, true}}) {
        PlayedRun game;
        game.start();
        if (isFirst) {
            UserData::getInstance().adventure.adventureData.dungeonStates[dungeon] =
                define("USER_ADVENTURE_STATE_NORMAL");
        }
        game.enter(dungeon);
        game.winRun();
        game.step(285);
        game.shot("area-clear-" + std::to_string(game.sees("areaClearFont.png")));
        EXPECT_EQ(game.sees("areaClearFont.png"), isFirst && dungeon == kLastOfItsArea);
    }
}

// Plays the entered run until the area's banner is due, and expects the boss's talk on the way.
void winAfterTheBossSays(PlayedRun& game, const std::string& words, const std::string& shot)
{
    game.skipTo(static_cast<int>(game.field().lineup.stages.size()) - 1);
    game.winStage();
    game.stepUntil(State::BossBattleDialog);
    game.step(30);
    EXPECT_TRUE(game.reads(words)) << game.texts();
    game.shot(shot + "-boss-talk");
    game.winStage();
    game.step(285);
    game.shot(shot + "-won");
}

TEST(BattleSceneTest, TheLastStageOfAQuestHasItsBossTalkAndTheBanner)
{
    constexpr unsigned kMachines = 261;
    constexpr unsigned kLastDungeon = 20023;
    PlayedRun game;
    game.record.remove("dungeons", {standin::kKey, kLastDungeon});
    game.start();
    UserAdventureData& run = UserData::getInstance().adventure.adventureData;
    run.monstersQuestFlag = true;
    run.monstersQuestTribe = kMachines;
    run.monstersQuestDifficulty = 3;
    run.monstersQuestStage = 2;
    game.enter(kLastDungeon);
    winAfterTheBossSays(game, "まいります。", "quest");
    EXPECT_TRUE(game.sees("areaClearFont.png"));
}

TEST(BattleSceneTest, ASeriesHasABossTalkForEachStepAndTheBannerOnceAllGroupsAreDone)
{
    const struct
    {
        unsigned dungeon;
        const char* words;
        bool completes;
    } cases[] = {{10082, "つぶったままでよいな。", true}, {10011, "塩はひかえめにな。", false}};
    for (const auto& [dungeon, words, completes] : cases) {
        PlayedRun game({.tall = completes});
        game.record.clear("series");
        game.record.add("series", {0, 1008, "1:1", "1:1"});
        game.record.remove("dungeons", {standin::kKey, dungeon});
        game.start(place::kEventAreaSelect);
        game.enter(dungeon);
        winAfterTheBossSays(game, words, "series-" + std::to_string(dungeon));
        EXPECT_EQ(game.sees("areaClearFont.png"), completes);
    }
}

// Fingers anywhere, a change of party, the phone's pause and the popups' buttons at any frame.
// VELNOR_RUNS says how many runs are played.
TEST(BattleSceneTest, NoFingerHangsARun)
{
    const char* const wanted = std::getenv("VELNOR_RUNS");
    for (int seed = 0; seed < (wanted ? std::atoi(wanted) : 3); ++seed) {
        PlayedRun game({.tall = seed % 2 == 1, .seed = seed});
        game.start();
        std::mt19937 random(seed);
        const auto upTo = [&](int most) { return static_cast<int>(random() % (most + 1)); };
        const std::vector<unsigned> dungeons = game.hardDungeons();
        const unsigned dungeon = dungeons[upTo(static_cast<int>(dungeons.size()) - 1)];
        SCOPED_TRACE("seed " + std::to_string(seed) + ", dungeon " + std::to_string(dungeon));
        game.enter(dungeon,
                   {MasterData::getInstance().dungeons.find(dungeon).twoParties, upTo(1) == 0});

        State last = State::Entry;
        for (int turns = 0, sameFor = 0; game.scene(); ++turns) {
            const State state = game.scene()->state();
            sameFor = state == last && state != State::BattleMain ? sameFor + 1 : 0;
            last = state;
            ASSERT_LT(sameFor, 300) << "state " << static_cast<int>(state);
            ASSERT_LT(turns, 20000);

            const CommonPopUp& popup = CommonPopUp::getInstance();
            if (popup.state() == CommonPopUp::Open && game.sees("再開する")) {
                upTo(19) == 0 ? game.confirmRetire() : game.tap("再開する");
            } else if (popup.state() == CommonPopUp::Open && game.sees("キャンセル")) {
                game.tap(game.sees("復活する") && upTo(2) > 0 ? "復活する" : "キャンセル");
            } else if (popup.state() != CommonPopUp::Closed) {
                game.step(5);
            } else if (upTo(39) == 0) {
                game.leaveFor(1);
            } else {
                const engine::Vec point{upTo(319) * 1.0f, 40 + upTo(290) * 1.0f};
                upTo(5) == 0 ? game.hold(point, upTo(100) + 1) : game.tap(point);
            }
        }
        game.settle();
        EXPECT_EQ(game.speedOfActions(), 1);
        EXPECT_FALSE(game.savedFile("11.dat"));
    }
}

}  // namespace
