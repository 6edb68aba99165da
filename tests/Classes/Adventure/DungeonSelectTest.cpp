#include <gtest/gtest.h>

#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "tests/Classes/Adventure/AdventureGame.h"
#include "tests/Classes/NewMonster.h"

namespace {

constexpr unsigned kDrink = 200101;
constexpr char kHealScript[] = "/user_data/use_heal_actpt_item.php";
constexpr char kRankingScript[] = "/user_event_ranking/get_ranking_list.php";

// Dungeon 1203 costs the veteran 9 points: 11, less a tenth for a pack.
void startWithPoints(AdventureGame& game, int points)
{
    game.record.set("user_chara", chara::kActionPoints, points);
    game.startAtArea("白い夜の国", "鏡の都");
}

}  // namespace

TEST(DungeonSelectTest, ExactlyEnoughPointsLeadToTheGuestsWithoutAQuestion)
{
    AdventureGame game;
    startWithPoints(game, 9);
    EXPECT_FALSE(game.sees("cellMask.png"));
    game.takeAsked();
    game.tap("鏡のろうか");
    EXPECT_EQ(game.user().adventure.adventureData.selectContinentId, 3u);
    EXPECT_EQ(game.user().adventure.adventureData.selectAreaId, 30u);
    EXPECT_EQ(game.user().adventure.adventureData.selectDungeonId, 1203u);
    EXPECT_EQ(std::ranges::count(game.takeAsked(), "/user_chara/select.php"), 0);
}

TEST(DungeonSelectTest, TheNextListShowsThatACampaignHasEnded)
{
    AdventureGame game;
    game.record.clear("packs");  // they have marks of their own
    game.world.set("settings/0", {0, "gold"}, 3, "{now+1m}");
    game.world.set("settings/0", {0, "gold"}, 4, "30:50");
    game.startAtArea("白い夜の国", "鏡の都");
    EXPECT_TRUE(game.sees("campaignGold.png"));
    game.skipTime(61);
    game.goBack();
    game.choose("鏡の都");
    EXPECT_FALSE(game.sees("campaignGold.png"));
}

TEST(DungeonSelectTest, TooFewPointsAreRefilledForOneItem)
{
    AdventureGame game;
    startWithPoints(game, 3);
    EXPECT_EQ(game.sees("cellMask.png"), 3);
    game.tap("鏡のろうか");
    game.tap("キャンセル");
    game.settle();
    EXPECT_EQ(game.place(), place::kDungeonSelect);
    EXPECT_EQ(game.asked(kHealScript), 0);

    game.server.spoil(kHealScript, {.body = "<html>", .times = 1});
    game.tap("鏡のろうか");
    game.tap("決定");
    game.tap("もう一度");
    game.waitFor(place::kGuestList);
    EXPECT_EQ(game.user().me.actionPoints, 107);
    EXPECT_EQ(game.record.actionPoints(), 107);
    EXPECT_EQ(game.user().items.getItemNum(kDrink), 5);
    EXPECT_EQ(game.record.items(kDrink), 5);
}

TEST(DungeonSelectTest, WhenAFreePeriodBeginsMeanwhileTheQuestionIsPutAgain)
{
    AdventureGame game;
    game.record.clear("items");
    game.world.set("settings/17", {0, "morning"}, 1, "{now+5m}");
    game.world.set("settings/17", {0, "morning"}, 2, "{now+20m}");
    startWithPoints(game, 3);
    game.tap("鏡のろうか");
    game.waitFor("決定");
    game.skipTime(600);
    game.tap("決定");
    game.waitFor("0");
    EXPECT_EQ(game.asked(kHealScript), 0);
    game.tap("決定");
    game.waitFor(place::kGuestList);
    EXPECT_EQ(game.sent(kHealScript, "set_free_setting"), "0");
    EXPECT_EQ(game.user().me.stones(), game.record.stones());
}

TEST(DungeonSelectTest, PointsThatTheServerCountsSpareTheRefill)
{
    AdventureGame game;
    startWithPoints(game, 3);
    game.record.set("user_chara", chara::kActionPoints, 9);
    game.tap("鏡のろうか");
    game.waitFor(place::kGuestList);
    EXPECT_EQ(game.asked(kHealScript), 0);
}

TEST(DungeonSelectTest, WithoutItemsAndStonesTheStoreIsOffered)
{
    AdventureGame game;
    game.record.clear("items");
    game.record.set("user_data", userData::kPaidStones, 0);
    game.record.set("user_data", userData::kFreeStones, 0);
    startWithPoints(game, 3);
    game.tap("鏡のろうか");
    game.waitFor("魔王石を買う");
    EXPECT_FALSE(game.sees("決定"));
}

TEST(DungeonSelectTest, TheThirdLessonBringsItsItemsAndPointsAtTheLand)
{
    AdventureGame game;
    game.record.set("user_data", userData::kTutorialStep, 3);
    game.startAtArea("はじまりの大地", "はじまりの洞くつ");
    game.tap("skipButton.png");
    while (game.settle(), !game.sees("閉じる")) {
        game.tap("次へ");
    }
    game.tap("閉じる");
    game.tap("次へ");
    game.waitFor("はじまりの洞くつ");
    EXPECT_EQ(game.record.number("user_data", userData::kTutorialStep), 4);
    EXPECT_EQ(game.user().items.getItemNum(kDrink), 8);
    EXPECT_EQ(game.record.items(kDrink), 8);
    EXPECT_TRUE(GameData::getInstance().footerHands.contains(FooterButton::Land));
}

TEST(DungeonSelectTest, ASeriesListsTheNextStageOfEachGroup)
{
    AdventureGame game;
    // The first group's stage was shown.
    game.record.set("series", {standin::kKey, 1001}, standin::series::kShown, "1:2_2:0");
    game.startAtEvent("収穫祭");
    EXPECT_TRUE(game.sees("かぼちゃ畑の南"));
    EXPECT_TRUE(game.sees("村はずれの納屋"));
    EXPECT_EQ(game.sees("new.png"), 1);
}

TEST(DungeonSelectTest, InTheTradePeriodOnlyTheLinksWork)
{
    AdventureGame game;
    game.startAtEvent("夏祭りのあと");
    game.choose("金魚すくいの池");
    EXPECT_EQ(game.place(), place::kDungeonSelect);
    EXPECT_EQ(game.user().adventure.adventureData.selectDungeonId, 0u);
    game.choose("交換所");
    EXPECT_EQ(game.place(), place::kEventTrade);
}

TEST(DungeonSelectTest, TheRankingIsFetchedBeforeItsScreenAndTheListStandsAgainAfterIt)
{
    AdventureGame game;
    game.world.set("others", {0, 20000630}, standin::other::kName, "ラグナ@夜");
    game.startAtEvent("魔王の力くらべ");
    game.server.spoil(kRankingScript, {.refusal = {"PARAM_ERROR", {"no"}}, .times = 1});
    game.tap("ランキング");
    game.tap("もう一度");
    game.waitFor(place::kRanking);
    const std::vector<EventRanking>& ranking = game.user().adventure.eventRankingLists[12];
    const auto mine = std::ranges::find(ranking, game.user().me.ownId, &EventRanking::ownId);
    ASSERT_NE(mine, ranking.end());
    EXPECT_EQ(mine->points, 5200);
    EXPECT_EQ(mine->rank, mine - ranking.begin() + 1);
    EXPECT_EQ(mine->name, "ノワール");
    EXPECT_EQ(std::ranges::count(ranking, "ラグナ@夜", &EventRanking::name), 1);

    game.goTo(place::kDungeonSelect);
    EXPECT_TRUE(game.sees("landBg104_1.png"));
    EXPECT_EQ(game.sees("pointBalloon.png"), 1);
}

TEST(DungeonSelectTest, ALeaderInTheRankingMayBeNewerThanTheLaunch)
{
    AdventureGame game;
    game.startAtEvent("魔王の力くらべ");
    addNewMonster(game, 101, 9101);
    game.world.clear("others");
    game.record.set("monsters", {1, 1}, standin::ownMonster::kKind, 9101);
    game.tap("ランキング");
    game.waitFor(place::kRanking);
    EXPECT_TRUE(game.sees("image/character/icon/101.png"));
}

TEST(DungeonSelectTest, AnEventsPagesNameWhatTheyAreAbout)
{
    AdventureGame game;
    game.startAtEvent("月見の宴");
    for (const auto& [row, address] :
         {std::pair{"みんなのポイント", "/get_all_user_point.php?ranking_id=13&ver="},
          std::pair{"イベントの案内", "/event_adventure/detail.php?area_id=1006&ver="}}) {
        game.choose(row);
        const auto pages = game.javaCalls("loadUrl");
        ASSERT_FALSE(pages.empty());
        EXPECT_NE(pages.back().find(address), std::string::npos) << pages.back();
        game.tap("campaignMultiplyCross.png");
    }
}
