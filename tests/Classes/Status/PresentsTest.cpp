#include <gtest/gtest.h>

#include <algorithm>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/Classes/Status/StatusGame.h"

using engine::Vec;

namespace {

constexpr char kInsert[] = "/user_present_box/insert.php";

TEST(PresentsTest, TheBoxOpensOneOrTenAndWishesChange)
{
    StatusGame game;
    game.enter("プレゼント", place::kPresentReceive);
    game.look("box");
    game.tap(game.find("ラグナ"));  // not the button
    game.tap(game.find("presentRecieveButton.png"));
    game.waitUntilGone("ラグナ");
    game.tap("presentAllRecieve.png");
    game.waitFor("レイヴン");
    const UserData& user = UserData::getInstance();
    EXPECT_EQ(game.asked("/user_present_box/open.php"), 2);
    EXPECT_EQ(user.presentBox.records().size(), 3u);
    EXPECT_EQ(game.record.rows("presents").size(), 3u);
    EXPECT_EQ(user.monsters.records().size(), game.record.rows("monsters").size());

    game.open("characterIconEmpty.png", place::kPresentItemSelect);
    EXPECT_FALSE(game.sees("presentRemove.png"));
    game.tap(Vec{96, 326});  // the catalogue's second present is wished for already
    game.waitFor(place::kPresentReceive);
    EXPECT_EQ(game.record.text("wishes", 4), "8:200102:1");

    game.tap(Vec{49, 335});
    game.look("wish-choice");
    game.open("presentRemove.png", place::kPresentReceive);
    EXPECT_EQ(game.record.text("wishes", 3), "8:200102:1");
    EXPECT_EQ(game.record.text("wishes", 4), "0");
}

// The first, the seventh and the last of the fourteen presents don't fit.
TEST(PresentsTest, APresentWithoutRoomStaysAndSaysWhy)
{
    StatusGame game;
    for (const int item : {200101, 200102}) {
        game.record.set("items", {standin::kKey, item}, 2, 999);
    }
    game.enter("プレゼント", place::kPresentReceive);
    game.tap(game.find("presentRecieveButton.png"));
    game.waitForPart("受け取れません");
    game.look("box-full");
    game.close("閉じる");
    EXPECT_EQ(game.asked("/user_present_box/open.php"), 0);

    const UserPresentBox& box = UserData::getInstance().presentBox;
    for (const std::size_t left : {6u, 3u}) {
        game.tap("presentAllRecieve.png");
        game.waitForPart("受け取れません");
        game.close("閉じる");
        EXPECT_EQ(box.records().size(), left);
        EXPECT_EQ(game.record.rows("presents").size(), left);
    }
    EXPECT_TRUE(game.sees("ラグナ"));
}

TEST(PresentsTest, ACampaignThatBeginsDuringPlayMakesThePresentsLarger)
{
    StatusGame game;
    game.world.set("settings/16", {0, "amount"}, 1, "{now+1m}");
    game.start(place::kPresentSendItemSelect);
    EXPECT_TRUE(game.sees("×5"));
    game.skipTime(61);
    game.tap("returnButton.png");
    game.waitFor(place::kPresentReceive);
    game.open("presentSendButton.png", place::kPresentSendItemSelect);
    EXPECT_FALSE(game.sees("×5"));
    EXPECT_TRUE(game.sees("×6"));
}

TEST(PresentsTest, SendingToAllReachesElevenOnceEvenOverABrokenLine)
{
    for (const bool tall : {false, true}) {
        StatusGame game({.tall = tall});
        const std::string size = tall ? "-tall" : "";
        game.world.remove("settings/16", {0, "limit"});
        game.world.set("others", {0, 20000704}, standin::other::kName, "a_b&c=%s");
        game.record.clear("presents_sent");
        game.enter("プレゼント", place::kPresentReceive);
        game.open("presentSendButton.png", place::kPresentSendItemSelect);
        game.look("catalogue" + size);
        game.tap(game.find("×6"));
        game.waitFor(place::kPresentSendMenu);
        game.look("send" + size);

        game.tap("presentCheckBox.png");
        EXPECT_FALSE(game.sees("ラグナ"));  // wishes for other things
        game.tap(game.find("presentCheckBox.png"));
        game.tap("いつもありがとう！");
        game.look("messages" + size);
        game.tap("また冒険に行きましょう");

        game.server.spoil(kInsert, {.cut = true, .times = 1});
        game.tap("presentSendAll.png");
        game.tap(generalText("Retry"));
        game.step(10);
        game.settle();
        const std::string records = game.sent(kInsert, "param");
        EXPECT_EQ(std::ranges::count(records, '_'), 10);
        EXPECT_TRUE(records.starts_with("20000630," +
                                        std::to_string(UserData::getInstance().me.ownId) +
                                        ",2,8,1001,6,105,ラグナ,1,0_"))
            << records;

        game.tap(game.find("presentSendButtonCell.png"));
        game.settle();
        const standin::Table sent = game.record.rows("presents_sent");
        EXPECT_EQ(sent.size(), 12u);
        EXPECT_TRUE(std::ranges::all_of(sent, [](const auto& row) { return row[2] == "1"; }));
    }
}

}  // namespace
