#include "tests/Classes/WholeGame.h"

#include <gtest/gtest-spi.h>
#include <gtest/gtest.h>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/PictureFamily.h"
#include "engine/Director.h"
#include "engine/ScrollView.h"

using namespace engine;

// The tools on which all tests of screens rely.

TEST(WholeGameTest, TheGameGetsWhatATestHasChanged)
{
    WholeGame game;
    game.record.set("user_data", userData::kGold, 4999);
    game.record.clear("mails");
    game.record.add("mails", {0, 1, "件名", "本文", "{USER_MAIL_DISTRIBUTION_TYPE_GAME_MONEY}", 0,
                              "{now-1h}", 5});
    game.world.set("define", "BIGINNER_TIME", 77);
    game.start();
    EXPECT_EQ(UserData::getInstance().mail.records().size(), 1u);
    EXPECT_EQ(game.record.text("mails", {1, 1}, 6), "2015-08-01 11:00:00");
    EXPECT_TRUE(game.reads("4,999")) << game.texts();
    EXPECT_EQ(define("BIGINNER_TIME"), 77);
}

TEST(WholeGameTest, AccountFilesAndClockOutlastAKill)
{
    WholeGame game;
    game.start();
    const std::time_t before = GameData::getInstance().getSystemTime();
    game.skipTime(3600);
    game.start();
    EXPECT_NEAR(GameData::getInstance().getSystemTime() - before, 3630, 30);
    EXPECT_EQ(game.asked("/regist/regist.php"), 1);
    EXPECT_EQ(game.asked("/resource/download/monsters.zip"), 0);
    EXPECT_TRUE(game.savedFile("image/character/bust/101.png"));
}

TEST(WholeGameTest, ADefineThatTheServerLacksIsMissingAndReadsZero)
{
    WholeGame game;
    game.start();
    EXPECT_EQ(define("NO_SUCH_NUMBER"), 0);
    EXPECT_EQ(game.takeMissing(), std::vector<std::string>{"No define NO_SUCH_NUMBER"});
}

TEST(WholeGameTest, ADownloadedPictureThatThePhoneLacksIsMissing)
{
    WholeGame game;
    game.start();
    const PictureFamily busts{"", "image/character/bust/"};
    EXPECT_TRUE(findPicture(busts, 101));
    EXPECT_FALSE(findPicture(busts, 101, "_9"));
    EXPECT_FALSE(findPicture(busts, 99));
    EXPECT_EQ(game.takeMissing(),
              std::vector<std::string>{"No picture image/character/bust/99.png"});
}

TEST(WholeGameTest, AWaitInVainNamesTheTestsLineAndTheScreen)
{
    WholeGame game;
    game.start();
    const auto failure = [&game] {
        testing::TestPartResultArray reported;
        const testing::ScopedFakeTestPartResultReporter reporter(
            testing::ScopedFakeTestPartResultReporter::INTERCEPT_ONLY_CURRENT_THREAD, &reported);
        EXPECT_THROW(game.tap("nothing.png"), testing::AssertionException);
        return reported.GetTestPartResult(0);
    }();
    EXPECT_TRUE(std::string_view(failure.file_name()).ends_with("WholeGameTest.cpp"));
    for (const char* part : {"tap nothing.png", "MyRoomMain (7 0)", "footerBg.png"}) {
        EXPECT_NE(std::string_view(failure.message()).find(part), std::string_view::npos) << part;
    }
}

TEST(WholeGameTest, ScrollsAndDragsAList)
{
    WholeGame game;
    game.start();
    constexpr int kRows = 20;
    constexpr float kRowHeight = 50;
    auto* const list = director().scene()->add(make<ScrollView>(Size{320, 200}), 100);
    list->setContentSize({320, kRows * kRowHeight});
    list->setOffset(list->minOffset());
    for (int row = 0; row < kRows; ++row) {
        const float y = (static_cast<float>(kRows - row) - 0.5f) * kRowHeight;
        list->content()
            ->add(ExLabel::create("行" + std::to_string(row), whiteText(11)))
            ->setPosition(50, y);
        list->content()->add(ExLabel::create("押す", whiteText(11)))->setPosition(250, y);
    }
    EXPECT_EQ(game.sees("押す"), 4);
    EXPECT_EQ(game.nearest("押す", "行2"), game.find("押す", 2));

    game.drag({160, 60}, {160, 180});
    game.step(30);  // the list doesn't glide on
    EXPECT_FALSE(game.sees("行1"));
    EXPECT_TRUE(game.sees("行2"));
    for (const char* row : {"行19", "行0", "行10"}) {
        game.scrollTo(row);
        EXPECT_TRUE(game.sees(row)) << row;
    }
}

TEST(WholeGameTest, TheStoreSellsWhatTheServerSettles)
{
    const std::string settlement = "/settlement/google_play/settlement.php";
    WholeGame game;
    game.start();
    game.server.spoil(settlement, {.refusal = {"PARAM_ERROR"}, .times = 1});
    for (const int bought : {0, 2}) {
        sendBuyRequest(2);
        EXPECT_EQ(getPaymentResult(), bought);
    }
    EXPECT_EQ(game.sent(settlement, "product"), "2");
    EXPECT_EQ(game.javaCalls("sendBuyRequest"), (std::vector<std::string>{"2", "2"}));
}
