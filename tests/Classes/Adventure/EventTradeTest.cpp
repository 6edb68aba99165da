#include <gtest/gtest.h>

#include "GameLibs/GameData/Places.h"
#include "tests/Classes/Adventure/AdventureGame.h"
#include "tests/Classes/Market/SummonGame.h"

namespace {

constexpr char kTradeScript[] = "/user_event_ranking/conf_trade.php";
constexpr unsigned kAxe = 10104;  // for 1,500 of the veteran's 1,800 points

void startAtTrade(AdventureGame& game)
{
    game.startAtEvent("魔王の力くらべ");
    game.choose("交換所");
}

void tradeFor(AdventureGame& game, const char* price, const char* shot)
{
    game.tap(price);
    game.step(10);
    game.shot(shot);
    game.tap("交換する");
    game.settle();
}

}  // namespace

TEST(EventTradeTest, PointsMasksAndGoodsFollowATrade)
{
    AdventureGame game;
    startAtTrade(game);
    const int axes = game.user().weapons.getWeaponHaveNum(kAxe);
    const std::size_t weapons = game.record.rows("weapons").size();
    EXPECT_EQ(game.sees("cellMask.png"), 1);
    game.shot("event-trade");
    tradeFor(game, "1,500", "event-trade-axe");
    EXPECT_EQ(game.user().weapons.getWeaponHaveNum(kAxe), axes + 1);
    EXPECT_EQ(game.record.rows("weapons").size(), weapons + 1);
    EXPECT_EQ(game.record.number("rankings", {0, 12}, standin::ranking::kHeldPoints), 300);
    EXPECT_EQ(game.sees("300"), 2);  // the balloon, and a price that can just be paid
    EXPECT_EQ(game.sees("cellMask.png"), 2);

    tradeFor(game, "早足の砂時計", "event-trade-check");
    EXPECT_EQ(game.user().items.getItemNum(200102), 10);
    game.tap("元気のしずく");
    EXPECT_FALSE(game.sees("交換する"));

    game.goBack();
    EXPECT_EQ(game.sees("pointBalloon.png"), 1);
}

TEST(EventTradeTest, AnItemOfWhichThePlayerCantHoldMoreIsMasked)
{
    AdventureGame game;
    game.record.set("items", {standin::kKey, 200101}, 2, 999);
    startAtTrade(game);
    EXPECT_EQ(game.sees("cellMask.png"), 2);
    game.tap("元気のしずく");
    game.step(10);
    EXPECT_FALSE(game.sees("交換する"));
}

TEST(EventTradeTest, AMonsterThatIsNewerThanTheLaunchIsOffered)
{
    SummonGame game;
    game.start(place::kEventAreaSelect);
    game.addNewMonster();
    game.world.set("events/trades/12", {3, 4}, 1, "9104");
    for (const char* const row : {"魔王の力くらべ", "交換所"}) {
        game.pick(row);
        game.settle();
    }
    EXPECT_TRUE(game.sees(SummonGame::kNewIcon));
}

TEST(EventTradeTest, AnOfferThatIsOverReloadsTheListAndAnEndedEventLeavesIt)
{
    AdventureGame game;
    startAtTrade(game);
    game.world.set("events/trades/12", {3, 3}, 5, "{now-1h}");
    tradeFor(game, "1,500", "event-trade-offer-over");
    game.tap("戻る");
    game.settle();
    EXPECT_EQ(game.asked("/user_event_ranking/get_tradelist.php"), 2);
    EXPECT_EQ(game.place(), place::kEventTrade);

    game.world.remove("events/current", {0, 1002});
    tradeFor(game, "100", "event-trade-event-over");
    game.tap("戻る");
    game.waitFor(place::kDungeonSelect);
    EXPECT_TRUE(game.sees("1,800"));
}

TEST(EventTradeTest, AShortReplyDoesNotEmptyThePoints)
{
    AdventureGame game;
    startAtTrade(game);
    game.server.spoil(kTradeScript, {.body = "1", .times = 1});
    tradeFor(game, "100", "event-trade-short-reply");
    game.settle();
    EXPECT_TRUE(game.sees("1,800"));
}
