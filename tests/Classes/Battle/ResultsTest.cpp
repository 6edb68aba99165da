#include "Classes/Battle/Results/TreasureIcons.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Frame/Header.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "tests/Classes/Battle/FinishedRun.h"

namespace {

constexpr char kApplication[] = "/user_friend/insert.php";

// Opens a result screen with a run of these boxes, without a battle.
void showBoxes(FinishedRun& game, const std::vector<GetTreasureData>& boxes)
{
    game.choose(2, false);
    game.user().adventure.setEntryData(0, false);
    game.run().stageResults = {{.id = 1, .treasures = boxes}};
    GameData::getInstance().requestScene(place::kBattleResultTreasure, GameData::Mask::None);
    game.waitUntil([&] { return game.sees("goldFrame.png") > 0; });
}

}  // namespace

TEST(ResultsTest, AFirstClearWithAStrangerLeadsThroughAllScreensToTheStory)
{
    FinishedRun game;
    game.lockFourthPlaces();
    game.beNearNewLevels();
    game.start();
    const long gold = game.record.gold();
    const long stones = game.record.stones();
    game.enterWithStranger(125);
    const int won = game.goldOfRun();
    game.winRun();

    game.reach(place::kBattleResultMonster);
    EXPECT_FALSE(game.savedFile("11.dat") || game.savedFile("19.dat"));
    game.waitFor("levelUpFont.png");
    game.step(55);
    game.shot("result-level-up");
    game.waitFor("レベルアップ！");
    game.step(10);
    game.shot("result-player-popup");
    EXPECT_TRUE(game.reads("行動値が回復しました"));
    game.tap("次へ");
    game.waitFor("攻撃:");
    game.step(10);
    game.shot("result-member-popup");
    game.tap("次へ");
    game.tap("戻る");
    game.waitUntilGone("レベルアップ！");
    game.shot("result-experience");
    game.tap("次へ");

    game.reach(place::kBattleResultTreasure);
    EXPECT_EQ(Header::getInstance().figures().gold, gold);
    game.tap("次へ");
    game.waitFor(place::kBattleResultBonus);
    game.shot("result-bonus");
    game.tap("次へ");
    game.waitFor("くろねこ男爵");
    game.step(10);
    game.shot("result-union");
    game.tap("申請する");
    game.waitUntil([&] { return game.place() == place::kEpisode2; });

    EXPECT_EQ(game.sent(kApplication, "friend_own_id"), std::to_string(game.kStranger));
    EXPECT_EQ(game.record.number("guest_rewards", game.kStranger), won / 2);
    EXPECT_EQ(game.record.gold(), gold + won);
    EXPECT_EQ(game.record.stones(), stones + 1);
    EXPECT_EQ(game.record.number("parties", {0, 20}, standin::partySlot::kSub), 0);
    EXPECT_EQ(game.user().parties.data().row()[3], 0);
    EXPECT_EQ(game.user().me.actionPoints, game.record.actionPoints());
    game.expectServersBooks();
}

TEST(ResultsTest, ASecondClearLeavesTheFourthPlacesFilledAndHasNoBonus)
{
    FinishedRun game({.tall = true});
    game.world.set("master/4", {0, 125}, standin::dungeon::kStages, 1);
    game.record.set("user_chara", chara::kAvatar, 0);  // shows the hero as he is
    game.start();
    game.enterWithStranger(125);
    game.winRun();
    game.passExperience();
    game.passTreasures();
    game.tap("キャンセル");
    game.waitFor(place::kDungeonSelect);
    game.shot("result-back-at-the-list");

    EXPECT_EQ(game.asked("/user_party/update.php") + game.asked(kApplication), 0);
    EXPECT_EQ(game.user().parties.data().row()[3], 4);
    EXPECT_EQ(Header::getInstance().figures().gold, game.user().me.gold);
    EXPECT_FALSE(game.sees("goldFrame.png"));
    game.expectServersBooks();
}

TEST(ResultsTest, TouchesSkipToTheServersLevels)
{
    FinishedRun game({.tall = true});
    game.world.set("master/4", {0, 10051}, standin::dungeon::kStages, 1);
    game.record.set("parties", {0, 4}, standin::partySlot::kSub, 0);
    game.record.set("user_chara", chara::kExperience,
                    game.world.number("levels/1", {0, 85}, 2) - 1);
    game.record.set("parties", {0, 3}, standin::partySlot::kSub, 20);
    game.start();
    game.enter(10051, {.twoParties = true});
    game.winRun();
    game.reach(place::kBattleResultMonster);
    game.waitUntilGone("popupBg.png");
    const engine::Vec anywhere{160, 300};
    game.tap(anywhere);  // the pause
    game.tap(anywhere);  // the pouring
    game.tap(anywhere);  // the player's level, while the music still fades
    game.waitFor("レベルアップ！");
    game.step(40);
    EXPECT_EQ(game.heard(music::kLevelUp), 0);
    while (!game.sees("戻る")) {
        game.tap("次へ");
        game.step(10);
    }
    game.tap("戻る");
    game.waitUntilGone("レベルアップ！");
    game.shot("result-two-parties");
    EXPECT_TRUE(game.sees("86"));
    EXPECT_TRUE(
        game.sees(game.record.text("monsters", {standin::kKey, 20}, standin::ownMonster::kLevel)));
    game.tap("次へ");
    game.passTreasures();
    game.reach(place::kBattleResultBonus);
    game.expectServersBooks();  // with the area's price
}

TEST(ResultsTest, BoxesOpenInTurnAndTellTheirNames)
{
    FinishedRun game;
    game.start();
    showBoxes(game, {{1, 2, 0, 300},
                     {2, 2, 0, 5001},
                     {1, 3, 1101, 1},
                     {3, 4, 101, 2},
                     {2, 3, 10001, 1},
                     {2, 5, 12, 30},
                     {3, 1, 0, 1},
                     {1, 2, 0, 0},
                     {9, 9, 0, 0}});
    const engine::Vec fourth{220, 248};
    game.tap(fourth);  // does nothing while the boxes arrive
    game.waitUntil([&] { return game.heard(sound::kSnapOpen) == 1; });
    game.step(19);
    EXPECT_EQ(game.heard(sound::kSnapOpen), 1);
    game.step();
    EXPECT_EQ(game.heard(sound::kSnapOpen), 2);
    game.shot("result-boxes-opening");
    game.tap(fourth);
    EXPECT_EQ(game.heard(sound::kSnapOpen), 9);
    game.waitFor("次へ");
    game.waitFor("5,301");

    game.play("0 down 220 248");
    game.step(2);
    EXPECT_TRUE(game.sees("ほねっこ"));
    game.play("0 move 43 176");
    game.step(2);
    EXPECT_TRUE(game.sees("イベントアイテム") && !game.sees("ほねっこ"));
    game.shot("result-boxes");
    game.play("0 up 43 176");
    game.step(2);
    EXPECT_FALSE(game.sees("nameFrame2.png"));
}

TEST(ResultsTest, ManyBoxesStayAboveTheNextButton)
{
    FinishedRun game;
    game.start();
    showBoxes(game, std::vector<GetTreasureData>(19, {1, 2, 0, 800}));
    game.waitFor("次へ");
    game.shot("result-many-boxes");
    EXPECT_GT(game.find("itemIconCoin3.png", 18).y, 56 + 22);
}

TEST(ResultsTest, CoinTiers)
{
    const std::pair<int, int> cases[] = {{0, 0},   {1, 1},    {300, 1},  {301, 2},  {700, 2},
                                         {701, 3}, {1500, 3}, {1501, 4}, {5000, 4}, {5001, 5}};
    for (const auto& [gold, tier] : cases) {
        EXPECT_EQ(coinTier(gold), tier) << gold;
    }
}

TEST(ResultsTest, GivingUpWinsNothing)
{
    FinishedRun game;
    game.start();
    const long gold = game.record.gold();
    game.enterWithStranger(2);
    const std::size_t boxes = game.run().stageResults[0].treasures.size();
    game.skipTo(2);
    game.fall();
    game.tap("キャンセル");
    game.reach(place::kBattleResultTreasure);
    game.step(42);
    game.shot("result-given-up");
    const auto shown = [&] {
        return game.sees("treasure0.png") + game.sees("treasure1.png") + game.sees("treasure2.png");
    };
    EXPECT_EQ(shown(), boxes);
    game.waitUntil([&] { return shown() == 0; });
    game.tap("次へ");
    game.waitFor(place::kDungeonSelect);

    EXPECT_EQ(game.asked(game.kClear) + game.heard(sound::kSnapOpen), 0);
    EXPECT_EQ(game.record.gold(), gold);
    EXPECT_FALSE(game.savedFile("11.dat") || game.savedFile("19.dat"));
    game.expectServersBooks();
}

TEST(ResultsTest, AnApplicationThatFailsStillLeadsOn)
{
    const struct
    {
        const char* name;
        bool isFull;
        const char* refusal;
        const char* button;
    } cases[] = {{"own union full", true, "", "次へ"},
                 {"the guest's union full", false, "YOU_FRIEND_MAX_ERROR", "戻る"},
                 {"applied before", false, "ALREADY_APPLY_ERROR", "閉じる"},
                 {"the guest's account deleted", false, "DATA_NONE", "戻る"}};
    FinishedRun game;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        game.record.set("user_chara", chara::kLevel, c.isFull ? 1 : 85);
        game.record.set("user_chara", chara::kUnion, c.isFull ? 1 : 8);
        game.server.spoil(kApplication, {.refusal = {c.refusal}});
        game.start();
        showBoxes(game, {});
        game.run().guestData.ownId = game.kStranger;
        game.tap("次へ");
        game.tap("申請する");
        game.waitUntilGone("申請する");
        game.tap(c.button);
        game.waitFor(place::kDungeonSelect);
    }
    EXPECT_EQ(game.asked(kApplication), 3);
}

// Each request of the result wait is lost once, and refused once.
TEST(ResultsTest, TheResultWaitSurvivesLostAndRefusedReplies)
{
    for (const bool isLost : {true, false}) {
        FinishedRun game;
        game.lockFourthPlaces();
        game.record.set("user_chara", chara::kLevel, 39);  // level 40 has a talk
        game.beNearNewLevels();
        game.start();
        const long gold = game.record.gold();
        game.enterWithStranger(125);
        const int won = game.goldOfRun();
        game.winRun();
        for (const char* path :
             {"/csv/master_broadcast.php", "/system/time.php", "/setting/setting.php",
              "/user_data/select.php", game.kClear, "/user_monster/select.php",
              "/user_rare_character/select.php", "/user_present_box/select.php",
              "/setting/setting_broadcast.php", "/user_mail/select.php"}) {
            game.server.spoil(path, isLost
                                        ? standin::Trouble{.cut = true, .times = 1}
                                        : standin::Trouble{.refusal = {"PARAM_ERROR"}, .times = 1});
        }
        game.server.spoil("/user_data/add_guest_reward_game_money.php",
                          {.cut = isLost, .times = 1});
        game.waitUntil([&] {
            if (game.sees("もう一度")) game.play("tap もう一度\n15 pass");
            return game.place() == place::kBattleResultMonster;
        });
        game.passExperience();
        game.passTreasures();

        EXPECT_EQ(game.asked(game.kClear), 2);
        EXPECT_EQ(game.record.gold(), gold + won);
        EXPECT_EQ(game.record.number("guest_rewards", game.kStranger), won / 2);
        EXPECT_EQ(game.user().me.gold, gold + won);
        EXPECT_EQ(game.user().me.exp, game.record.number("user_chara", chara::kExperience));
        EXPECT_EQ(std::ranges::count(game.user().adventure.occurDialogs, DialogMaster::LevelUp,
                                     &_OccurDialogData::kind),
                  1)
            << "the talk at level 40";
        EXPECT_EQ(game.place(), place::kBattleResultBonus);
        EXPECT_TRUE(game.sees("×1"));
        EXPECT_EQ(game.user().me.stones(), game.record.stones());
        game.tap("次へ");
        game.tap("キャンセル");
        game.waitUntil([&] { return game.place() == place::kEpisode2; });
    }
}

TEST(ResultsTest, AQuestAnnouncesItsRewardAfterItsLastStageOnly)
{
    FinishedRun game;
    game.start();
    const std::size_t mails = game.user().mail.records().size();
    for (const unsigned stage : {0u, 1u}) {
        const auto& quest =
            game.user().master.monstersQuests.getMonstersQuestDataTribeGroup(221, 1);
        ASSERT_EQ(quest.dungeons.size(), 2u);
        const std::string lastStage = game.user().master.dungeons.find(quest.dungeons[1]).name;
        game.run().monstersQuestFlag = true;
        game.run().monstersQuestTribe = 221;
        game.run().monstersQuestDifficulty = 1;
        game.run().monstersQuestStage = stage;
        game.enter(quest.dungeons[stage]);
        if (stage == 1) game.start();  // the quest comes back from the files
        game.winRun();
        game.passExperience();
        EXPECT_EQ(game.user().monstersQuest.lastClearQuestId, stage == 1 ? 221u : 0u);
        EXPECT_EQ(game.user().mail.records().size() > mails, stage == 1) << "the reward's mail";
        game.passTreasures();
        game.waitFor(place::kAdventureDialog);
        game.tap("skipButton.png");
        game.waitFor(place::kMonstersQuestSelect);
        game.step(20);
        game.shot("result-quest-" + std::to_string(stage));
        EXPECT_EQ(game.sees("popupBg.png") > 0, stage == 1);
        EXPECT_EQ(game.sees(lastStage) > 0, stage == 0);
        if (stage == 0) game.goTo(place::kHome);
    }
}

TEST(ResultsTest, RetiringCostsTheAreasPriceAndEntry)
{
    FinishedRun game;
    game.world.set("master/0", {0, 1005}, 8, 3);  // entries a day
    game.start();
    const long gold = game.record.gold();
    game.enter(10051, {.twoParties = true});
    game.stepUntil(battle::State::BattleMain);
    game.retire();
    game.waitFor(place::kDungeonSelect);
    game.step(10);

    EXPECT_EQ(game.record.gold(), gold - 5000);
    EXPECT_EQ(game.record.number("entries", 1005), 1);
    EXPECT_EQ(game.sent("/data_mining/aggregate_member_change.php", "dungeon_id"), "10051");
    EXPECT_FALSE(game.savedFile("11.dat") || game.savedFile("19.dat"));
    game.expectServersBooks();
}

TEST(ResultsTest, ARepeatedStepIsntNewAgainAfterRetiring)
{
    for (const auto& [series, dungeon] : {std::pair{1008, 10082u}, {1009, 10091u}}) {
        FinishedRun game;
        game.record.clear("series");
        game.record.add("series", {0, series, "1:3", "1:3"});
        game.start(place::kEventAreaSelect);
        game.enter(dungeon);
        game.stepUntil(battle::State::BattleMain);
        game.retire();
        game.waitFor(place::kDungeonSelect);
        EXPECT_EQ(game.sees("new.png"), 0) << series;
    }
}

TEST(ResultsTest, AnEventsRunBringsItsPointsAndItsTalkOnlyAtFirst)
{
    FinishedRun game;
    game.world.set("master/4", {0, 10022}, standin::dungeon::kStages, 1);
    game.start();
    for (const bool isFirst : {true, false}) {
        const long points = game.record.number("rankings", 12);
        game.enter(10022);
        // A member of the union, who isn't asked to join it.
        game.run().guestData = {.ownId = game.kStranger, .friendFlag = true};
        const int found = game.run().stageResults[0].treasures[1].amount;
        game.winRun();
        game.passExperience();
        game.passTreasures();
        if (isFirst) {
            game.reach(place::kBattleResultBonus);
            game.tap("次へ");
            game.waitFor(place::kAdventureDialog);
            game.tap("skipButton.png");
        }
        game.waitFor(place::kDungeonSelect);
        EXPECT_GT(found, 0);
        EXPECT_EQ(game.user().adventure.eventRankingPoints[12].held, points + found);
        game.goTo(place::kHome);
    }
}

TEST(ResultsTest, BoxesAreCreditedOnceThoughTheReplyIsLost)
{
    constexpr unsigned kDungeon = 2;
    constexpr int kLastEnemy = 100004;
    for (const bool isLost : {false, true}) {
        FinishedRun game;
        // In this dungeon's area, enemies drop all their boxes. The last has one with three stones,
        // and one with a weapon.
        game.world.set("settings/0", {0, "treasure"}, 4, "23:900");
        game.world.set("master/2", {0, kLastEnemy}, standin::monsterKind::kFirstBox, "1:1:0:3");
        game.world.set("master/2", {0, kLastEnemy}, standin::monsterKind::kFirstBox + 1,
                       "2:3:10006:1");
        game.record.remove("dungeons", {standin::kKey, kDungeon});
        game.start();
        const long stones = game.record.stones();
        const std::size_t weapons = game.user().weapons.records().size();
        game.enter(kDungeon);
        const int found = amountOf(treasure::kStones, game.user().adventure.getTreasureData(0));
        ASSERT_GT(found, 0);
        if (isLost) game.server.spoil(game.kClear, {.cut = true, .times = 1});
        game.pressRetries();
        game.winRun();
        game.passExperience();
        game.passTreasures();
        game.reach(place::kBattleResultBonus);
        EXPECT_EQ(game.run().clearStoneNum, 1);
        EXPECT_EQ(game.record.stones(), stones + found + 1);
        EXPECT_GT(game.user().weapons.records().size(), weapons);
        game.expectServersBooks();
    }
}

TEST(ResultsTest, AnEventsAreaThatIsClearedBringsTheNext)
{
    constexpr std::size_t kLastDungeonColumn = 4;
    FinishedRun game;
    game.world.set("master/4", {0, 10042}, standin::dungeon::kStages, 1);
    game.world.set("master/0", {0, 1004}, kLastDungeonColumn, 10042);
    game.world.remove("events/current", {0, 1005});
    game.start();
    game.enter(10042);
    game.winRun();
    game.reach(place::kBattleResultMonster);
    game.goTo(place::kEventAreaSelect);
    EXPECT_TRUE(GameData::getInstance().events.records().contains(1005));
}

TEST(ResultsTest, ASeriesWithARankingGoesOn)
{
    constexpr unsigned kSeries = 1001;
    FinishedRun game;
    game.world.set("master/0", {0, kSeries}, standin::area::kRanking, 12);
    game.start();
    const unsigned clears = game.user().adventure.eventSeries.clears[kSeries][1];
    game.enter(10011);
    game.winRun();
    game.passExperience();
    EXPECT_EQ(game.user().adventure.eventSeries.clears[kSeries][1], clears + 1);
}

TEST(ResultsTest, ANewcomersFirstClearEndsInItsTalk)
{
    FinishedRun game({.player = "new", .tall = true});
    game.record.set("user_data", userData::kTutorialStep, 3);  // behind the battle's lesson
    game.record.set("user_chara", chara::kName, "ルカ");
    game.start();
    game.enter(1);
    game.winRun();
    game.reach(place::kBattleResultMonster);
    game.step(75);
    game.shot("result-newcomer-pouring");
    game.passExperience();
    game.waitFor("次へ");
    game.shot("result-newcomer-boxes");
    game.passTreasures();
    game.waitFor(place::kBattleResultBonus);
    game.shot("result-newcomer-bonus");
    game.tap("次へ");
    game.waitFor(place::kAdventureDialog);
    game.step(30);
    game.shot("result-newcomer-talk");

    EXPECT_EQ(game.user().adventure.dungeonState(2), 1);
    EXPECT_EQ(game.user().me.actionPoints, game.record.actionPoints());
    game.expectServersBooks();
}

TEST(ResultsTest, TheSpeedUpIsRememberedWhileAnotherItemIsLeft)
{
    FinishedRun game;
    game.record.set("items", {standin::kKey, game.kHourglass}, 2, 2);
    for (const bool isLeft : {true, false}) {
        game.start();
        game.enter(2, {.hourglass = true});
        EXPECT_EQ(game.savedFile("38.dat").has_value(), isLeft);
        game.winRun();
        game.waitFor(place::kBattleResultMonster);
        EXPECT_EQ(game.record.items(game.kHourglass), isLeft ? 1 : 0);
        const std::vector<std::string> asked = game.takeAsked();
        EXPECT_LT(std::ranges::find(asked, "/data_mining/aggregate_member_change.php"),
                  std::ranges::find(asked, "/user_adventure_result/use_battle_item.php"));
    }
}

// Retry repeats both requests, and the server counts them each time.
TEST(ResultsTest, AnEntryAndAPriceThatCountTwiceAfterALostReplyAreShownSo)
{
    constexpr int kArea = 1005;
    FinishedRun game;
    game.world.set("master/0", {0, kArea}, 8, 9);  // entries a day
    game.world.set("master/0", {0, kArea}, standin::area::kOpenPrice,
                   "{USER_MAIL_DISTRIBUTION_TYPE_REAL_MONEY}:3:0");
    game.world.set("master/4", {0, 10051}, standin::dungeon::kStages, 1);
    game.start();
    const long stones = game.record.stones();
    game.pressRetries();
    for (const bool wins : {true, false}) {
        for (const char* const cost :
             {"/user_adventure_limit/update.php", "/user_adventure_result/use_open_item.php"}) {
            game.server.spoil(cost, {.cut = true, .times = 1});
        }
        game.enter(10051, {.twoParties = true});
        if (wins) {
            game.winRun();
            game.passExperience();
            game.passTreasures();
        } else {
            game.stepUntil(PlayedRun::State::BattleMain);
            game.retire();
        }
        game.step(200);
        game.expectServersBooks();
        EXPECT_EQ(game.user().adventure.adventureLimits[kArea],
                  game.record.number("entries", kArea));
    }
    constexpr int kForTheFirstClear = 1;
    EXPECT_EQ(game.record.stones(), stones + kForTheFirstClear - 4 * 3);
    EXPECT_EQ(game.record.number("entries", kArea), 4);
}

// The server has counted nothing, and refuses for a moment.
TEST(ResultsTest, AClearThatIsLostAndThenRefusedStillWaitsForRetry)
{
    FinishedRun game;
    game.world.set("master/4", {0, 10051}, standin::dungeon::kStages, 1);
    game.start();
    game.enter(10051, {.twoParties = true});
    game.server.spoil(game.kClear, {.status = 503, .times = 1});
    game.winRun();
    game.waitUntil([&game] { return game.asked(game.kClear) == 1; });
    game.server.spoil(game.kClear, {.refusal = {"PARAM_ERROR", {"busy"}}, .times = 1});
    game.tap(generalText("Retry"));
    game.passExperience();
    game.passTreasures();
    game.settle();
    EXPECT_TRUE(game.record.rows("run").empty());
    game.expectServersBooks();
}
