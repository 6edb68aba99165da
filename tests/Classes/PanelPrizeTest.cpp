#include <gtest/gtest.h>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/Classes/Market/SummonGame.h"

// Every third panel mission brings a prize, which the server grants at once and the game announces
// on the board.

TEST(PanelPrizeTest, ASummonsPrizeIsBookedOnce)
{
    SummonGame game;
    game.record.set("user_data", userData::kMissions, "100000001");
    game.offerOnly("166:1");
    game.enter();
    const long gold = game.record.gold();
    game.tap("魔王石召喚");
    game.draw("チケットで召喚");
    EXPECT_FALSE(game.sees("buttonRareFeed.png")) << "it would lead past the board";

    UserData& user = UserData::getInstance();
    user.dataColumns.select();
    game.waitUntil([&user] { return user.dataColumns.checkSelect(); });
    game.tap("returnButton.png");
    game.tap(generalText("Next"));
    game.tap(generalText("Next"));
    game.tap("閉じる");
    game.settle();
    EXPECT_EQ(user.me.gold, gold + 10'000);
    game.expectServersBooks();
}

TEST(PanelPrizeTest, TheTutorialsPanelBringsNone)
{
    WholeGame game;
    // The third one's prize has been shown.
    game.record.set("user_data", userData::kMissions, "100000011");
    game.start(place::kTutorialEnd);
    for (int page = 0; page < 3; ++page) {
        game.tap(generalText("Next"));
    }
    game.waitFor("panelMIssion.png");
    game.tap(generalText("Next"));
    game.tap("閉じる");
    game.waitFor(place::kHome);
    game.expectServersBooks();
}
