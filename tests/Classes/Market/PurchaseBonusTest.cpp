#include <gtest/gtest.h>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "tests/Classes/Adventure/AdventureGame.h"
#include "tests/Classes/Battle/PlayedRun.h"

// The bonus of stones that are bought outside of the market, from the shared popup's list.

namespace {

constexpr unsigned kFirstDungeon = 1;

void takeAllMeans(WholeGame& game)
{
    game.record.clear("items");
    game.record.set("user_data", userData::kPaidStones, 0);
    game.record.set("user_data", userData::kFreeStones, 0);
}

void buyUpToTheLastPopup(WholeGame& game)
{
    game.tap("魔王石を買う");
    game.tap("×24");
    game.tap("次へ");
    game.waitFor("いたずら小鬼");
}

}  // namespace

TEST(PurchaseBonusTest, ShowsOverTheDungeonList)
{
    AdventureGame game;
    takeAllMeans(game);
    game.record.set("user_chara", chara::kActionPoints, 3);
    game.startAtArea("白い夜の国", "鏡の都");
    game.tap("鏡のろうか");
    buyUpToTheLastPopup(game);
    game.tap("閉じる");
    game.tap("鏡のろうか");
    game.tap("決定");
    game.waitFor(place::kGuestList);
    EXPECT_EQ(game.record.stones(), 23);
    EXPECT_EQ(game.user().me.stones(), 23);
}

TEST(PurchaseBonusTest, ADoubleTapThatOpensTheListBuysNothing)
{
    AdventureGame game;
    takeAllMeans(game);
    game.record.set("user_chara", chara::kActionPoints, 3);
    game.startAtArea("白い夜の国", "鏡の都");
    game.tap("鏡のろうか");
    game.waitFor("魔王石を買う");
    game.step(10);
    const engine::Vec left = game.find("魔王石を買う") - engine::Vec{60, 0};
    game.doubleTap(left);
    EXPECT_TRUE(game.sees("×24"));
    EXPECT_TRUE(game.javaCalls("sendBuyRequest").empty());
}

// The popup's button lies over the list of stones.
TEST(PurchaseBonusTest, ADoubleTapThatClosesThePopupBuysNoMore)
{
    WholeGame game;
    game.start(place::kStoneBuy);
    game.tap("24個");
    game.tap("次へ");
    game.waitFor("いたずら小鬼");
    game.step(10);
    const engine::Vec close = game.find("閉じる");
    game.doubleTap(close);
    EXPECT_EQ(game.javaCalls("sendBuyRequest").size(), 1u);
}

TEST(PurchaseBonusTest, IsPromisedAsLongAsItIsGiven)
{
    WholeGame game;
    game.record.set("user_data", userData::kBeginnerSince, "{now-10079m}");
    game.record.change("stone_bonus", [](standin::Table& bonus) { bonus[1][0] = "1"; });
    game.world.set("settings/9", {0, "all"}, 3, "{now+3m}");
    game.start(place::kStoneBuy);
    EXPECT_TRUE(game.sees("battleButtonAce.png"));
    game.skipTime(120);
    game.step();
    EXPECT_FALSE(game.sees("battleButtonAce.png"));
    EXPECT_TRUE(game.sees("buttonBuyStoneBonus.png"));
    game.skipTime(120);
    game.step();
    EXPECT_FALSE(game.sees("buttonBuyStoneBonus.png"));
}

TEST(PurchaseBonusTest, ComesThoughTheCampaignEndsDuringThePurchase)
{
    WholeGame game;
    game.world.set("settings/9", {0, "all"}, 3, "{now+1m}");
    game.start(place::kStoneBuy);
    game.tap("24個");
    game.skipTime(120);
    game.tap("次へ");
    game.waitFor("いたずら小鬼");
    EXPECT_EQ(game.record.rows("mails").front()[7], "4");
}

TEST(PurchaseBonusTest, ComesOnceIfTheReplyIsLost)
{
    WholeGame game;
    game.start(place::kStoneBuy);
    const std::size_t monsters = game.record.rows("monsters").size();
    const std::size_t mails = game.record.rows("mails").size();
    game.server.spoil("/user_stone_buy_bonus/update.php", {.cut = true, .times = 1});
    game.tap("24個");
    game.tap(generalText("Retry"));
    game.settle();
    EXPECT_EQ(game.record.rows("monsters").size(), monsters + 1);
    EXPECT_EQ(UserData::getInstance().monsters.records().size(), monsters + 1);
    EXPECT_EQ(game.record.rows("mails").size(), mails + 1);
    EXPECT_TRUE(game.sees("+5個！"));  // for the next purchase
}

TEST(PurchaseBonusTest, ALaunchAsksOnceForAWaitingBonusWhoseReplyBreaksOff)
{
    WholeGame game;
    game.record.change("stone_bonus", [](standin::Table& bonus) { bonus.back() = {"1"}; });
    game.server.spoil("/user_stone_buy_bonus/update.php", {.body = "1"});
    game.start();
    EXPECT_EQ(game.asked("/user_stone_buy_bonus/update.php"), 1);
}

TEST(PurchaseBonusTest, ALaunchLearnsOfAWaitingBonusWhoseReplyIsLost)
{
    WholeGame game;
    game.record.change("orders",
                       [](standin::Table& orders) { orders.push_back({"1", "4", "{now}", "1"}); });
    game.record.change("stone_bonus", [](standin::Table& bonus) { bonus.back() = {"4"}; });
    game.server.spoil("/user_stone_buy_bonus/update.php", {.cut = true});
    game.start(place::kStoneBuy);
    EXPECT_TRUE(game.sees("+5個！"));  // for the next purchase
}

TEST(PurchaseBonusTest, NoneIsPromisedWhileOneWaits)
{
    WholeGame game;
    game.record.set("user_data", userData::kBeginnerSince, "{now-10m}");
    game.record.change("orders",
                       [](standin::Table& orders) { orders.push_back({"1", "1", "{now}", "1"}); });
    game.record.change("stone_bonus", [](standin::Table& bonus) {
        bonus[1] = {"1"};
        bonus.back() = {"1"};
    });
    game.server.spoil("/user_stone_buy_bonus/update.php", {.status = 500});
    game.start(place::kStoneBuy);
    EXPECT_FALSE(game.sees("battleButtonAce.png"));  // the beginners' one
    EXPECT_FALSE(game.sees("buttonBuyStoneBonus.png"));

    // The next purchase collects it, too.
    game.server.heal("/user_stone_buy_bonus/update.php");
    game.tap("24個");
    game.tap("閉じる");
    EXPECT_TRUE(game.sees("buttonBuyStoneBonus.png"));
}

TEST(PurchaseBonusTest, ARevivalWaitsForIt)
{
    PlayedRun game;
    takeAllMeans(game);
    game.start();
    game.enter(kFirstDungeon);
    game.fall();
    buyUpToTheLastPopup(game);
    game.step(30);
    game.shot("bonus-in-battle");
    EXPECT_TRUE(game.isIn(PlayedRun::State::GameOver));
    game.tap("閉じる");
    game.stepUntil(PlayedRun::State::BattleMain);
    EXPECT_EQ(game.record.stones(), 23);
    EXPECT_EQ(UserData::getInstance().me.stones(), 23);
}
