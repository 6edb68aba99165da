#include <gtest/gtest.h>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Java.h"
#include "tests/Classes/Land/RaisingGame.h"
#include "tests/Classes/Market/SummonGame.h"
#include "tests/Classes/Status/StatusGame.h"

namespace {

TEST(SendFeedTest, AReviewPaysOnceForEachVersionAndAlwaysOpensTheStore)
{
    StatusGame game;
    game.start(place::kSendFeed);
    game.look("send-feed");
    const long stones = game.record.stones();
    game.server.spoil("/send_feed/review.php", {.refusal = {"PARAM_ERROR", {"busy"}}, .times = 1});
    game.tap("レビューして魔王石をもらう");
    game.tap(generalText("Retry"));
    game.waitFor("×3");
    game.look("review");
    game.close("閉じる");
    game.tap("レビューする");
    game.waitUntil([&] { return game.javaCalls("openURL").size() == 2; });
    EXPECT_EQ(game.record.stones(), stones + 3);
    EXPECT_EQ(UserData::getInstance().me.stones(), stones + 3);

    game.record.set("user_setting", setting::kReviewedVersion, "0.9");
    game.tap("レビューする");
    game.waitFor("×1");
    game.expectServersBooks();
}

TEST(SendFeedTest, TheInvitationCarriesThePlayersId)
{
    StatusGame game;
    game.enter("友だちを招待", place::kInviteIndex);
    game.open("Twitterに投稿", place::kInviteTwitter);
    game.look("invite");
    game.open("Twitterに投稿", place::kInviteIndex);
    EXPECT_TRUE(game.javaCalls("sendTwitterTextWeb")
                    .at(0)
                    .ends_with(std::to_string(UserData::getInstance().me.ownId) + " #よとば"));
}

TEST(SendFeedTest, WithoutLineAnAlertComesAndTheScreenStays)
{
    using engine::java::Value;
    std::vector<std::string> alerts;
    StatusGame game;
    game.start(place::kInviteLine);
    engine::java::setStandIn([&](const std::string& method, const std::vector<Value>& arguments) {
        EXPECT_NE(method, "sendLineText");
        if (method == "makeAlertDialog") alerts.push_back(std::get<std::string>(arguments.at(1)));
        return method == "isLineInstalled" ? Value(false) : Value();
    });
    game.tap("LINEで送る");
    game.tap("LINEで送る");
    game.look("no-line");
    EXPECT_EQ(game.place(), place::kInviteLine);
    EXPECT_EQ(alerts, std::vector<std::string>(2, "LINEアプリがインストールされていません"));
}

TEST(SendFeedTest, ASummonedMonsterIsPostedAndTheSummonGoesOn)
{
    SummonGame game;
    game.offerOnly("166:1");
    game.enter();
    game.tap("魔王石召喚");
    game.draw("チケットで召喚");
    game.tap("buttonRareFeed.png");
    game.waitFor(place::kRareFeedIndex);
    game.step(12);
    game.shot("rare-feed");
    game.tap("LINEで送る");
    game.step(12);
    game.shot("rare-feed-post");
    game.tap(game.find("LINEで送る", 1));
    game.waitFor(place::kRareFeedIndex);
    const std::string& name = MasterData::getInstance().monsters.find(166).name;
    EXPECT_TRUE(
        game.javaCalls("sendLineText").at(0).ends_with("「" + name + "」を仲間にしました！"));
    game.tap("戻る");
    game.waitFor(place::kSummonMonsterCatalog);
}

TEST(SendFeedTest, AFusedMonsterIsSharedAndTheLandGoesOn)
{
    RaisingGame game({.tall = true});
    game.start(place::kCompose);
    game.chooseFusion(5, 11);
    game.tap("進化合成する");
    game.tap("skipButton.png");
    game.tap("buttonRareFeed.png");
    game.waitFor(place::kRareFeedIndex);
    game.look("rare-feed-tall");
    EXPECT_TRUE(game.sees(MasterData::getInstance().monsters.find(105).name));
    const RareFeed feed = UserData::getInstance().rareFeed;
    game.tap("returnButton.png");
    game.waitFor(feed.back);
    game.look("after-sharing-tall");
}

}  // namespace
