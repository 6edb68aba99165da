#include <gtest/gtest.h>

#include "GameLibs/GameData/Places.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/Classes/WholeGame.h"

// Home, played in the whole game: the test to copy from for a screen.

TEST(MyRoomMainTest, EachButtonLeadsToItsScreen)
{
    const std::pair<const char*, Place> ways[] = {
        {"MenuMail.png", place::kMailList},
        {"MenuInfo.png", place::kInfoList},
        {"MenuSlotIcon.png", place::kSlot},
        {"panelIcon.png", place::kPanelMission},
        {"sh_status.png", place::kStatusMenu},
        {"sh_union.png", place::kUnionMenu},
        {"roomShopButton.png", place::kMarketMenu},
        {"sh_monster.png", place::kMonsterMenu},
        {"sh_quest.png", place::kMonstersQuestEntryList},
        {"sh_event.png", place::kEventAreaSelect},
    };
    for (const bool tall : {false, true}) {
        WholeGame game({.tall = tall});
        game.start(place::kHome);
        game.shot(tall ? "home-tall" : "home");
        for (const auto& [button, goal] : ways) {
            game.tap(button);
            game.waitFor(goal);
            game.goTo(place::kHome);
        }
        game.tap(game.find("landBg105_1.png"));  // the room itself
        game.waitFor(place::kEditParty);
        EXPECT_FALSE(GameData::getInstance().footerEmphasis.contains(FooterButton::Home))
            << "home still beckons after the visit";
    }
}

TEST(MyRoomMainTest, TheHeroWalksInToTheWaitingParty)
{
    WholeGame game;
    game.start(place::kLandMenu);
    game.goTo(place::kHome);
    const ViewAnime& stage = *ViewAnime::getInstance();
    EXPECT_LT(stage.getCharaData(kHeroSlot)->position().x, -200);
    for (const Character* const member : stage.characters(kOwnMonsters)) {
        EXPECT_GT(member->position().x, -200);
    }
    game.step(60);
    EXPECT_FLOAT_EQ(stage.getCharaData(kHeroSlot)->position().x, -110);
}

TEST(MyRoomMainTest, MailThatComesInTheBackgroundCanBeRead)
{
    WholeGame game;
    const standin::Table mails = game.record.rows("mails");
    game.record.clear("mails");
    game.start(place::kHome);
    EXPECT_TRUE(game.sees("MenuMailMask.png"));
    game.record.change("mails", [&](standin::Table& rows) { rows = mails; });
    game.leaveFor(3600);
    game.tap("MenuMail.png");
    game.waitFor("mailAllButton.png");
    EXPECT_FALSE(game.user().mail.newMailFlag) << "home would mark the mail as new";

    const int loaded = game.asked("/user_mail/select.php");
    game.goTo(place::kHome);
    game.goTo(place::kMailList);
    EXPECT_EQ(game.asked("/user_mail/select.php"), loaded);
}

TEST(MyRoomMainTest, TheSlotButtonNeedsMedalsAndCountsThem)
{
    WholeGame game;
    game.record.set("user_data", userData::kMedals, 0);
    game.start(place::kHome);
    game.tap("MenuSlotIconMask.png");
    game.settle();
    EXPECT_EQ(game.place(), place::kHome);

    game.record.set("user_data", userData::kMedals, 123);
    game.start(place::kHome);
    EXPECT_TRUE(game.sees("123")) << game.texts();
}

TEST(MyRoomMainTest, TheSlotButtonBlinksAlsoOnADayWithoutAStampScreen)
{
    WholeGame game;
    game.saveFile("36.dat", {"\1\0\0\0", 4});  // yesterday's visit
    game.record.set("user_data", userData::kStampKind, 5);
    game.start();
    game.waitFor("MenuSlotIconPush.png");
}

TEST(MyRoomMainTest, ALoginBonusComesAgainUntilTheServerKnowsThatItWasSeen)
{
    WholeGame game;
    game.record.set("user_data", userData::kStampKind, 5);
    game.record.clear("log_ins");  // or their popups would follow
    game.server.spoil("/user_data/update.php", {.status = 500});
    game.start();
    game.shot("home-login-bonus");
    game.tap("閉じる");
    game.settle();
    EXPECT_EQ(game.record.number("user_data", userData::kStampKind), 5);

    game.server.heal("/user_data/update.php");
    game.start();
    game.tap("閉じる");
    game.settle();
    EXPECT_EQ(game.sent("/user_data/update.php", "column_no"), "21");
    EXPECT_EQ(game.record.number("user_data", userData::kStampKind), 0);

    game.start();
    EXPECT_FALSE(game.sees("閉じる"));
}
