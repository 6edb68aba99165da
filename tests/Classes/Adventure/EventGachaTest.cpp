#include <gtest/gtest.h>

#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/Classes/Market/SummonGame.h"

// The summon of the harvest festival, whose ranking has the id 12.

namespace {

constexpr unsigned kRankingArea = 1002;
constexpr int kRanking = 12;

void open(SummonGame& game, int points)
{
    game.record.set("rankings", kRanking, points);
    game.start(place::kHome);
    UserAdventure& adventure = UserData::getInstance().adventure;
    adventure.adventureData.selectAreaId = kRankingArea;
    adventure.adventureData.eventDungeonFlag = true;
    adventure.eventRankingPoints[kRanking].held = points;
    game.goTo(place::kEventGacha);
}

}  // namespace

TEST(EventGachaTest, SummonsUntilThePointsRunOut)
{
    SummonGame game;
    open(game, 1000);
    game.step(130);
    game.shot("event-idle");
    game.tap("ポイント召喚");
    game.step(10);
    game.shot("event-confirmation");
    game.tap("10回召喚");
    game.pressStart();
    game.waitFor("もう一回");
    game.shot("event-ten");
    EXPECT_EQ(game.icons(), 10);

    game.tap("もう一回");
    game.waitFor("1回召喚");
    game.step(10);
    game.tap(game.find("10回召喚"));  // too dear now
    game.tap("1回召喚");
    game.pressStart();
    game.waitFor("閉じる");
    EXPECT_EQ(game.sent("/event_gacha/event_gacha.php", "lot_num"), "1");
    EXPECT_EQ(game.record.number("rankings", kRanking), 0);
    EXPECT_EQ(UserData::getInstance().adventure.eventRankingPoints[kRanking].held, 0);
    game.tap("閉じる");
    game.step(10);
    EXPECT_FALSE(game.sees("1回召喚"));
    EXPECT_TRUE(game.sees("pointBalloon.png"));
}

TEST(EventGachaTest, AMonsterThatIsNewerThanTheLaunchIsShown)
{
    SummonGame game;
    open(game, 100);
    game.addNewMonster();
    game.world.set("events/summons", {0, kRanking}, 6, "9104:1");
    game.tap("ポイント召喚");
    game.tap("1回召喚");
    game.pressStart();
    game.waitFor(SummonGame::kNewIcon);
    game.takeMissing();  // its other pictures
}

TEST(EventGachaTest, ReturnLeadsFromTheResultToTheIdleScreenAndThenOut)
{
    SummonGame game({.tall = true});
    game.world.set("events/summons", {0, kRanking}, 6, "101:1");
    open(game, 100);
    game.tap("ポイント召喚");
    game.tap("1回召喚");
    game.pressStart();
    game.tap("returnButton.png");  // does nothing during the reveal
    game.waitFor("閉じる");
    game.shot("event-one");
    game.tap("returnButton.png");
    game.settle();
    EXPECT_EQ(game.place(), place::kEventGacha);
    EXPECT_FALSE(game.sees("circleBlack.png"));
    game.tap("returnButton.png");
    game.waitFor(place::kDungeonSelect);
}

TEST(EventGachaTest, ASummonThatOverfillsTheBoxLeadsToTheLand)
{
    SummonGame game;
    game.record.set("user_chara", chara::kMonsterBox, 1);
    game.world.set("levels/4", {0, 1}, 2, game.record.rows("monsters").size());
    open(game, 1000);
    game.tap("ポイント召喚");
    game.tap("1回召喚");
    game.pressStart();
    game.tap("閉じる");
    game.waitFor("売る");
    game.step(10);
    game.shot("event-box-full");
    game.tap("売る");
    game.waitFor(place::kSellMonster);
}

TEST(EventGachaTest, AReplyWithoutPricesOffersNoSummon)
{
    SummonGame game;
    game.server.spoil("/event_gacha/get_event_gacha_data.php", {.body = "1", .times = 1});
    open(game, 100);
    EXPECT_FALSE(game.sees("ポイント召喚"));
    game.tap("もう一度");
    game.tap("ポイント召喚");
    game.waitFor("900");
}

TEST(EventGachaTest, AnEventThatHasEndedMeanwhileSaysSo)
{
    SummonGame game;
    open(game, 100);
    game.world.set("events/summons", {0, kRanking}, 5, "{now-1h}");
    game.tap("ポイント召喚");
    game.tap("1回召喚");
    game.waitFor("戻る");
    game.step(10);
    game.shot("event-ended");
    game.tap("戻る");
    game.waitFor(place::kDungeonSelect);
    EXPECT_EQ(game.record.number("rankings", kRanking), 100);
}
