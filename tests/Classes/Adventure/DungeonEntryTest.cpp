#include <gtest/gtest.h>

#include <cstring>

#include "GameLibs/Common/BattleItem.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "tests/Classes/Adventure/DepartingGame.h"
#include "tests/Classes/NewMonster.h"

namespace {

constexpr long kPoints = 62;  // the veteran's
constexpr unsigned kHourglass = 200102;
constexpr const char* kConfirm = "/user_item_effect/insert.php";

// The entry's requests in their order, without those for the union members' presents.
const std::vector<std::string> kExchanges = {
    "/system/time.php",
    "/user_party/update_select_party.php",
    DepartingGame::kEntry,
    kConfirm,
    "/user_friend/select_others_all.php",
    "/user_friend/select_all.php",
    "/user_friend/select_apply_all.php",
    "/user_friend/select_apply_count.php",
    "/user_mail/select.php",
    "/setting/setting.php",
    DepartingGame::kUseActpt,
    "/user_data/select.php",
    "/user_present_box/select.php",
};

void expectPoints(const DepartingGame& game, long points)
{
    EXPECT_EQ(game.record.actionPoints(), points);
    EXPECT_EQ(game.user().me.actionPoints, points);
}

// The reply to an entry: one stage, and this stage bonus.
standin::Trouble withStageBonus(int kind)
{
    return {.body = "1,10,0," + std::to_string(kind) + ",0,1_0_10_100001:1_0,0@0@0"};
}

}  // namespace

TEST(DungeonEntryTest, TheVeteranLeavesWithAnAllyAndPaysOnce)
{
    for (const bool tall : {false, true}) {
        DepartingGame game({.tall = tall});
        const std::string height = tall ? "-tall" : "";
        game.startAtArea("白い夜の国", "鏡の都");
        game.choose("鏡のろうか");
        game.takeFirstGuest();
        game.takeAsked();
        game.tap(game.kLeave);
        game.step(25);
        game.shot("walk-off" + height);
        EXPECT_EQ(game.user().me.actionPoints, kPoints - 9);
        EXPECT_TRUE(GameData::getInstance().isFooterLocked());
        game.waitUntil([&] { return game.place() == place::kDungeonEntry; }, 70);
        game.step(50);
        game.tap(engine::Vec{160, 200});  // too early to skip
        game.shot("entry" + height);
        game.waitFor("〜鏡のろうか〜");
        game.step(30);
        game.shot("preview" + height);

        std::vector<std::string> asked = game.takeAsked();
        std::erase(asked, "/user_present/select.php");
        EXPECT_EQ(asked, kExchanges);
        game.waitForBattle();
        expectPoints(game, kPoints - 9);
        EXPECT_TRUE(GameData::getInstance().isHeaderHidden());
        EXPECT_TRUE(GameData::getInstance().isFooterHidden());
        EXPECT_EQ(game.sent(game.kEntry, "union_own_id"), "20000630");
        EXPECT_EQ(game.sent(kConfirm, "confirmed_data"), "");
        EntrySnapshot saved;
        std::memcpy(&saved, game.savedFile("28.dat").value().data(), sizeof saved);
        EXPECT_EQ(std::pair(saved.actionPoints, saved.cost), std::pair(62, 9));
        const std::vector<std::string> notices = game.javaCalls("setStatusNotification");
        EXPECT_TRUE(!notices.empty() && notices.back().ends_with("行動値が全回復しました"));
    }
}

TEST(DungeonEntryTest, RetryGoesOnAfterAnyFault)
{
    std::vector<std::pair<std::string, standin::Trouble>> faults = {
        {DepartingGame::kEntry, {.body = "1,10,0,0,0,0@0@0"}},
        {DepartingGame::kUseActpt, {.body = "<html>"}},
    };
    for (const std::string& path : kExchanges) {
        faults.push_back({path, {.cut = true}});
    }
    for (auto& [path, trouble] : faults) {
        SCOPED_TRACE(path);
        DepartingGame game;
        game.toStartCheck(game.kCorridor);
        trouble.times = 1;
        game.server.spoil(path, trouble);
        game.depart();
        if (path != kExchanges[0])
            game.tap("もう一度");  // the device's clock stands in for a lost time
        game.waitForBattle();
        expectPoints(game, kPoints - 9);
    }
}

TEST(DungeonEntryTest, TooFewPointsLeadBackToTheList)
{
    const standin::Trouble replies[] = {{.body = "1,8,2015-08-01 12:00:00"},
                                        {.refusal = {"ACTPT_ERROR", {"tired"}}}};
    for (const standin::Trouble& reply : replies) {
        DepartingGame game;
        game.toStartCheck(game.kCorridor);
        game.server.spoil(game.kEntry, withStageBonus(4));
        game.server.spoil(game.kUseActpt, reply);
        game.depart();
        game.waitFor("戻る");
        game.step(300);
        game.shot("entry-shortage");
        EXPECT_EQ(game.place(), place::kDungeonEntry);

        game.record.set("user_chara", chara::kActionPoints, 8);
        game.tap("戻る");
        game.waitFor(place::kDungeonSelect);
        game.step(30);
        game.shot("entry-turned-back");
        EXPECT_EQ(game.user().me.actionPoints, 8);
        EXPECT_EQ(game.run().stageBonus, StageBonus::None);
        EXPECT_FALSE(GameData::getInstance().isHeaderHidden());
        EXPECT_FALSE(GameData::getInstance().isFooterHidden());
        EXPECT_FALSE(game.savedFile("28.dat"));
    }
}

TEST(DungeonEntryTest, TheLastPointsAreEnough)
{
    DepartingGame game;
    game.record.set("user_chara", chara::kActionPoints, 9);
    game.toStartCheck(game.kCorridor);
    game.depart();
    game.waitForBattle();
    expectPoints(game, 0);
}

TEST(DungeonEntryTest, FullPointsRecoverFromTheEntryOn)
{
    DepartingGame game;
    game.toStartCheck(game.kCorridor);
    game.server.spoil(game.kUseActpt, {.body = "1,104,2015-07-01 12:00:00"});
    game.depart();
    game.waitForBattle();
    EXPECT_NEAR(game.run().entrySnapshot.recoveredAt, game.now(), 60);
}

TEST(DungeonEntryTest, AnEventThatHasEndedCostsNothingAndStaysNew)
{
    for (const bool endsAtEntry : {false, true}) {
        DepartingGame game;
        game.record.set("event_dungeons", {standin::kKey, 10021}, standin::ownDungeon::kState, 1);
        game.toStartCheck(10021);
        if (endsAtEntry) {
            game.server.spoil(game.kEntry, {.refusal = {"EVENT_DUNGEN_END_ERROR", {"over"}}});
        } else {
            game.world.remove("events/current", {0, 1002});
        }
        game.depart();
        game.waitFor("戻る");
        game.step(15);
        game.shot("entry-event-end");
        game.tap("戻る");
        game.waitFor(place::kContinentSelect);
        expectPoints(game, kPoints);
        EXPECT_EQ(game.asked(game.kEntry), endsAtEntry ? 1 : 0);
        EXPECT_EQ(game.user().adventure.dungeonState(10021), 1);  // its first talk is still to come
    }
}

TEST(DungeonEntryTest, GameAndServerAgreeOnTheCost)
{
    const struct
    {
        int full;
        const char* campaign;
        int packRate;
        long cost;
    } cases[] = {{100, "24:50", 290, 28},
                 {11, "30:50", 0, 6},
                 {11, "30:200", 900, 19},
                 {11, "30:-50", 0, 16}};
    for (const auto& one : cases) {
        DepartingGame game;
        game.world.set("master/4", {0, game.kCorridor}, standin::dungeon::kCost, one.full);
        game.world.set("settings/0", {0, "action points"}, 4, one.campaign);
        game.world.set("packs", {0, 2}, standin::pack::kCostRate, one.packRate);
        game.toStartCheck(game.kCorridor);
        game.depart();
        game.waitForBattle();
        expectPoints(game, kPoints - one.cost);
    }
}

TEST(DungeonEntryTest, ACampaignThatEndsBeforeTheEntryIsOverForBoth)
{
    for (const long points : {kPoints, 6L}) {
        DepartingGame game;
        game.record.set("user_chara", chara::kActionPoints, points);
        game.world.set("settings/0", {0, "action points"}, 3, "{now+1m}");
        game.world.set("settings/0", {0, "action points"}, 4, "30:50");
        game.toStartCheck(game.kCorridor);
        game.skipTime(61);
        game.depart();
        if (points >= 9) {
            game.waitForBattle();
            expectPoints(game, points - 9);
        } else {
            game.tap("戻る");
            game.waitFor(place::kDungeonSelect);
            expectPoints(game, points);
        }
    }
}

TEST(DungeonEntryTest, AQuestCostsItsPlainPriceAndBringsItsTalk)
{
    DepartingGame game;
    game.toStartCheckOfQuest(261, "王の巣");
    game.depart();
    EXPECT_EQ(game.user().me.actionPoints,
              kPoints - 15);  // in the header, before the server's reply
    game.waitFor("retireButton.png");
    game.step(30);
    game.shot("preview-quest");
    game.waitForBattle();
    expectPoints(game, kPoints - 15);
    EXPECT_EQ(game.sent(game.kEntry, "monsters_quest_flg"), "1");
    EXPECT_EQ(game.sent(game.kEntry, "tribe_id"), "261");
    EXPECT_EQ(game.sent("/monsters_quest/dialog.php", "stage"), "3");
}

TEST(DungeonEntryTest, EnemiesThatAreNewerThanTheLaunchAreSeenAndFight)
{
    constexpr unsigned kNewEnemy = 109085;
    DepartingGame game;
    game.toStartCheck(game.kCorridor);
    addNewMonster(game, 100085, kNewEnemy);
    game.world.set("stages", {0, game.kCorridor}, 1, kNewEnemy);
    game.depart();
    game.waitForBattle();
    game.step(100);
    EXPECT_EQ(game.run().stageResults[0].enemies[0], kNewEnemy);
    EXPECT_GT(game.user().master.monsters.find(kNewEnemy).attack, 0);
}

TEST(DungeonEntryTest, AnEnteredStageIsNoLongerNew)
{
    DepartingGame game;
    game.record.set("event_dungeons", {standin::kKey, 10013}, standin::ownDungeon::kState, 1);
    game.toStartCheck(10013);
    game.depart();
    game.waitFor("retireButton.png");
    game.step(30);
    game.shot("preview-series");
    EXPECT_TRUE(game.run().firstEntryFlag);
    EXPECT_EQ(game.user().adventure.dungeonState(10013), 2);
    EXPECT_EQ(
        game.record.number("event_dungeons", {standin::kKey, 10013}, standin::ownDungeon::kState),
        2);
    EXPECT_EQ(game.record.text("series", {standin::kKey, 1001}, standin::series::kShown),
              "1:0_2:1");
}

TEST(DungeonEntryTest, TheStageBonusArrivesOnceHoweverThePreviewEnds)
{
    for (const int touchFrame : {5, 36, 62, 0}) {
        SCOPED_TRACE(touchFrame);
        DepartingGame game;
        game.toStartCheck(game.kCorridor);
        game.server.spoil(game.kEntry, withStageBonus(4));
        game.server.spoil(game.kUseActpt, {.body = "1,62,2015-08-01 12:00:00"});
        game.depart();
        game.waitUntil([&] { return game.sees("retireButton.png") > 0; });
        game.step(touchFrame);
        game.shot("bonus-" + std::to_string(touchFrame));
        if (touchFrame > 0) game.tap(engine::Vec{160, 400});
        game.waitUntil([&] { return game.place() == place::kBattle; }, touchFrame > 0 ? 2 : 80);
        EXPECT_EQ(game.sees("stageBonusThunder.png") + game.sees("stageBonusFont4.png"), 0);
        game.step(70);
        EXPECT_EQ(game.sees("campaignAtk.png"), 1);
        if (touchFrame > 0) continue;
        game.start();
        EXPECT_EQ(game.sees("campaignAtk.png"), 1) << "after a kill";
    }
}

TEST(DungeonEntryTest, AnHourglassThatIsSwitchedOnGoesAlong)
{
    DepartingGame game;
    game.record.set("items", {standin::kKey, kHourglass}, 2, 1);
    game.toStartCheck(game.kCorridor);
    const engine::Vec hourglass = game.find("itemIcon200102Off.png");
    EXPECT_TRUE(game.sees("×1"));
    game.saveFile("38.dat", "four");
    game.tap(hourglass);
    game.tap(hourglass);
    EXPECT_FALSE(game.savedFile("38.dat"));

    game.saveFile("38.dat", "four");
    game.tap("returnButton.png");
    game.waitFor(place::kGuestList);
    game.takeFirstGuest();
    game.shot("check-hourglass");
    EXPECT_TRUE(game.sees("×0"));
    game.depart();
    game.waitForBattle();
    EXPECT_EQ(game.sent(kConfirm, "confirmed_data"), "4:200102");
    EXPECT_TRUE(BattleItem::getInstance().isAbleBattleItemEffect(BattleItem::speedUpType()));
}
