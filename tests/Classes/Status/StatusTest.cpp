#include <gtest/gtest.h>

#include <algorithm>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Director.h"
#include "tests/Classes/NewMonster.h"
#include "tests/Classes/Status/StatusGame.h"

namespace {

UserData& user()
{
    return UserData::getInstance();
}

void spin(WholeGame& game)
{
    game.waitFor("slotStart.png");
    game.step(15);
    game.tap(engine::Vec{160, 240});
    game.waitFor("※" + generalText("BonusSlot") + "※");
}

}  // namespace

TEST(MailTest, RewardsArriveSinglyAndAllAtOnce)
{
    StatusGame game;
    game.world.set("define", "USER_MAIL_DISTRIBUTION_TYPE_GOLD", 21);  // gold's other name
    game.start(place::kMailList);
    game.look("mails");
    for (const char* subject :
         {"きょうのログインスタンプ", "あたらしい称号", "100日目のログイン", "倉庫の整理"}) {
        game.pick(subject);
        game.look("letter");
        game.tap("受け取る");
        game.waitFor("閉じる");
        game.look(std::string("mail-") + subject);
        game.tap("閉じる");
        game.waitFor(place::kMailList);
        game.expectServersBooks();
    }
    EXPECT_EQ(game.asked("/user_mail/open.php"), 3);  // the last one's items would overflow
    for (int round = 0; round < 2; ++round) {
        game.tap("mailAllButton.png");
        game.tap("閉じる");
        game.expectServersBooks();
    }
    EXPECT_EQ(game.sees("倉庫の整理"), 1);  // its items would overflow
    EXPECT_EQ(game.record.rows("mails").size(), 1u);
    EXPECT_EQ(game.asked("/user_title/insert.php"), 0);
}

TEST(MailTest, TheLastMailIsCreditedAfterRetryAndLeadsHome)
{
    StatusGame game;
    game.record.clear("mails");
    game.record.add("mails",
                    {0, 1, "%s&", "", "{USER_MAIL_DISTRIBUTION_TYPE_MONSTER}", 201, "{now}", 1});
    game.server.spoil("/user_mail/open.php", {.refusal = {"PARAM_ERROR"}, .times = 1});
    game.start(place::kMailList);
    game.tap("%s&");
    game.tap("受け取る");
    game.tap(generalText("Retry"));
    game.tap("閉じる");
    game.waitFor(place::kHome);
    EXPECT_TRUE(game.record.rows("mails").empty());
    game.expectServersBooks();
}

TEST(MailTest, AMonsterThatOpensAQuestSaysSo)
{
    for (const bool all : {false, true}) {
        StatusGame game;
        game.record.clear("monsters_seen");
        game.record.clear("quests");
        game.record.clear("mails");
        game.record.add(
            "mails", {0, 1, "かぼちゃ", "", "{USER_MAIL_DISTRIBUTION_TYPE_MONSTER}", 201, "", 1});
        game.start(place::kMailList);
        if (!all) game.tap("かぼちゃ");
        game.tap(all ? "mailAllButton.png" : "受け取る");
        game.tap("閉じる");
        game.waitUntil([&game] { return game.reads("新しい魔物クエスト"); });
        game.look(all ? "mails-quest" : "mail-quest");
        game.tap("閉じる");
        game.waitFor(place::kHome);
    }
}

TEST(MailTest, AGiftThatIsNewerThanTheLaunchIsShown)
{
    for (const bool wasAway : {true, false}) {
        StatusGame game;
        game.record.clear("mails");
        game.start(place::kHome);
        addNewMonster(game, 201, 9201);
        game.record.add(
            "mails", {0, 1, "かぼちゃ", "", "{USER_MAIL_DISTRIBUTION_TYPE_MONSTER}", 9201, "", 1});
        if (wasAway) {
            game.leaveFor(60);
        } else {  // as after a summon or a sale
            user().mail.select();
            game.waitUntil([] { return user().mail.checkSelect(); });
        }
        game.goTo(place::kMailList);
        EXPECT_TRUE(game.sees("image/character/icon/201.png")) << wasAway;
    }
}

TEST(MailTest, AGiftThatComesWhileOthersAreReceivedIsShownToo)
{
    StatusGame game;
    const auto send = [&game](int id, const char* kind) {
        game.record.add("mails", {0, id, "かぼちゃ", "", kind, 9201, "", 1});
    };
    game.record.clear("mails");
    send(1, "{USER_MAIL_DISTRIBUTION_TYPE_GAME_MONEY}");
    game.start(place::kMailList);
    addNewMonster(game, 201, 9201);
    for (int id = 2; id <= 11; ++id) {  // one more than are received at once
        send(id, "{USER_MAIL_DISTRIBUTION_TYPE_MONSTER}");
    }
    game.tap("mailAllButton.png");
    game.tap("閉じる");
    EXPECT_TRUE(game.sees("image/character/icon/201.png"));
}

// After a lost reply, Retry opens one mail in vain, and "all" ten more than the list expects.
TEST(MailTest, ALostReplyAndANewMailLeaveTheFiguresRight)
{
    StatusGame game;
    game.start(place::kMailList);
    game.pressRetries();
    game.server.spoil("/user_mail/open.php", {.cut = true, .times = 1});
    game.tap("きょうのログインスタンプ");
    game.tap("受け取る");
    game.tap("閉じる");
    game.waitFor(place::kMailList);
    game.expectServersBooks();

    game.record.change("mails", [](standin::Table& mails) {
        mails.insert(mails.begin(), {"0", "90", "新しい称号", "",
                                     "{USER_MAIL_DISTRIBUTION_TYPE_TITLE}", "4003", "{now}", "1"});
    });
    game.server.spoil("/user_mail/open.php", {.cut = true, .times = 1});
    game.tap("mailAllButton.png");
    game.tap("閉じる");
    game.expectServersBooks();
    EXPECT_EQ(user().mail.records().size(), game.record.rows("mails").size());
}

// The server deletes old mails.
TEST(MailTest, AMailThatIsGoneBringsNothing)
{
    for (const bool all : {false, true}) {
        StatusGame game;
        game.start(place::kMailList);
        if (!all) game.tap("きょうのログインスタンプ");
        game.record.clear("mails");
        game.tap(all ? "mailAllButton.png" : "受け取る");
        game.waitFor(all ? place::kHome : place::kMailList);
        game.expectServersBooks();
    }
}

TEST(MailTest, TheLastMailsAreReceivedAlthoughTheReplyIsLost)
{
    StatusGame game;
    game.record.change("mails", [](standin::Table& mails) { mails.resize(2); });
    game.start(place::kMailList);
    game.server.spoil("/user_mail/open.php", {.cut = true, .times = 1});
    game.tap("mailAllButton.png");
    game.tap(generalText("Retry"));
    game.tap("閉じる");
    game.waitFor(place::kHome);
    game.expectServersBooks();
}

TEST(SlotTest, TheFirstSpinAndItsPanelPayOnce)
{
    StatusGame game;
    game.record.set("user_data", userData::kMissions, "101");
    game.world.set("settings/24", {0, "third"}, 1, "1:700:700");
    game.world.set("define", "LOGIN_SLOT_DISTRIBUTION_TYPE_GAME_MONEY", 21);  // gold's third name
    game.start(place::kSlot);
    const long gold = game.record.gold();
    spin(game);
    game.look("slot-prize");
    EXPECT_TRUE(game.sees("makeIconGold.png"));
    game.tap("戻る");
    game.tap(generalText("Next"));
    game.step(15);
    game.tap(generalText("Next"));
    game.tap("閉じる");
    game.waitFor(place::kHome);
    game.waitFor("footerButton1.png");
    EXPECT_EQ(user().me.gold, gold + 10'700);
    EXPECT_FALSE(game.sees("MenuSlotIconPush.png")) << "today's visit is over";
    game.expectServersBooks();

    game.world.set("settings/24", {0, "third"}, 1, "{USER_MAIL_DISTRIBUTION_TYPE_WEAPON}:10006:1");
    game.start(place::kSlot);
    spin(game);
    game.tap("戻る");
    game.waitFor(place::kHome);
    game.expectServersBooks();
}

TEST(SlotTest, TheMaterialSlotRunsUntilItsSpinsAreUsed)
{
    StatusGame game;
    game.record.set("user_data", userData::kMaterialSpins, 2);
    game.start(place::kMaterialSlot);
    spin(game);
    game.tap(generalText("Again"));
    spin(game);
    game.look("slot-material");
    EXPECT_EQ(game.sees(generalText("Again")), 0);
    game.expectServersBooks();
}

TEST(StatusTest, PasswordAndTitleChange)
{
    StatusGame game;
    game.record.add("packs", {1, "{now-6d}"});
    game.start(place::kStatusView);
    game.look("status");
    game.tap("パスワード変更");
    for (const char* const typed : {"maou1234", "maou123", "maou12"}) {
        game.tap(typed);
        game.erase();
    }
    game.tap("maou1");
    game.type("&");
    game.look("password");
    game.tap(engine::Vec{160, 140});  // ends the editing, and Decision is disabled at once
    EXPECT_EQ(game.sees("maou1&"), 1);
    game.tap("maou1&");
    game.erase();
    game.tap(game.find(generalText("Decision")));  // one touch ends the editing and decides
    game.tap("戻る");
    EXPECT_EQ(game.record.text("user_setting", setting::kPassword), "maou1");
    game.waitFor("maou1");
    game.step(15);
    game.tap("称号変更");
    const unsigned title = *user().titles.records().begin();
    game.tap(user().master.titles.find(title).name);
    game.waitFor(place::kStatusView);
    EXPECT_EQ(game.record.number("user_chara", chara::kTitle), title);
    EXPECT_TRUE(game.sees(user().master.titles.find(title).name));
    EXPECT_TRUE(game.sees("maou1"));
    game.drag({30, 120}, {30, 300});
    game.look("status-packs");
}

TEST(StatusTest, ASecondFingerSendsNothingFromTheAreaThatTheFirstLeaves)
{
    const struct
    {
        Place place;
        std::string button;
        std::string path;
    } presses[] = {{place::kTitleSelect, "小さな魔王", "/user_chara/update.php"},
                   {place::kSendFeed, "レビューして魔王石をもらう", "/send_feed/review.php"}};
    for (const auto& [place, button, path] : presses) {
        StatusGame game;
        game.start(place);
        game.step(15);
        game.takeAsked();
        const engine::Vec fingers[] = {game.find("footerButton2.png"), game.find(button)};
        for (const int finger : {0, 1}) {
            engine::director().fingerDown(finger, fingers[finger]);
        }
        game.step();
        for (const int finger : {0, 1}) {
            engine::director().fingerUp(finger, fingers[finger]);
        }
        game.waitFor(place::kLandMenu);
        EXPECT_EQ(std::ranges::count(game.takeAsked(), path), 0) << path;
        game.expectServersBooks();
        EXPECT_EQ(user().me.titleId, game.record.number("user_chara", chara::kTitle));
    }
}

TEST(StatusTest, SwitchingOneNoticeOffKeepsTheOther)
{
    StatusGame game;
    game.start(place::kOption);
    const std::size_t armed = game.javaCalls("setStatusNotification").size();
    game.pick("アイテムの完成");
    const auto notices = game.javaCalls("setStatusNotification");
    ASSERT_EQ(notices.size(), armed + 1);
    EXPECT_TRUE(notices.back().ends_with("行動値が全回復しました"));

    // The veteran's two makings under way began while no notice was saved for them.
    game.tap("アイテムの完成");
    EXPECT_EQ(game.javaCalls("setStatusNotification").size(), notices.size() + 3);
    game.tap("アイテムの完成");

    const std::size_t cancelled = game.javaCalls("cancelStatusNotification").size();
    game.pick("行動値の全回復");
    EXPECT_EQ(game.javaCalls("cancelStatusNotification").size(), cancelled + 1);
    game.tap("行動値の全回復");

    game.tap("returnButton.png");
    game.waitFor(place::kStatusOthers);
    EXPECT_EQ(game.sent("/user_setting/update.php", "column_no"), "5,6,7,8,9,12");
    EXPECT_EQ(game.sent("/user_setting/update.php", "param"), "1,1,0,1,0,0");
    EXPECT_EQ(game.sees("footerButton1.png"), 1);
    EXPECT_EQ(game.sees("headerBg.png"), 1);
}

TEST(StatusTest, AnOptionLastsWhenTheGameIsClosedOnItsPage)
{
    StatusGame game;
    game.start(place::kOption);
    game.tap(generalText("SE"));
    game.settle();
    game.start();
    EXPECT_EQ(user().settings.effects, 0);
}

TEST(StatusTest, SwitchingTheMusicOnStartsItAgain)
{
    StatusGame game;
    game.start(place::kOption);
    const int started = game.heard("bgm02.m4a");
    game.tap(generalText("BGM"));
    EXPECT_EQ(game.heard("bgm02.m4a"), started);
    game.tap(generalText("BGM"));
    EXPECT_EQ(game.heard("bgm02.m4a"), started + 1);
}

TEST(StatusTest, WhatIsSwitchedOffStaysSilentAtTheNextLaunch)
{
    StatusGame game;
    game.start(place::kOption);
    game.tap(generalText("BGM"));
    game.tap("returnButton.png");
    game.waitFor(place::kStatusOthers);
    const int melodies = game.heard(music::kTitle);
    const int effects = game.heard(sound::kGameStart);
    game.start(place::kOption);
    EXPECT_EQ(game.heard(music::kTitle), melodies);
    EXPECT_EQ(game.heard(sound::kGameStart), effects + 1);
    game.tap(generalText("SE"));
    game.tap("returnButton.png");
    game.waitFor(place::kStatusOthers);
    const int heard = game.said("Playing");
    game.start();
    EXPECT_EQ(game.said("Playing"), heard);
}

TEST(StatusTest, AWrongSerialCodeStaysAndARightOneComesByMail)
{
    StatusGame game;
    game.start(place::kSerialCode);
    game.waitUntilGone("connectFernandes.png");
    const std::size_t mails = user().mail.records().size();
    const std::pair<const char*, const char*> tries[] = {
        {"NOSUCHCODE000000", "使えません"},
        {"SUMMER0000000001", "07月31日 23：59まで"},
        {"HARVEST000000001", "受け付けました"},
        {"HARVEST000000001", "すでに"}};
    for (const auto& [code, answer] : tries) {
        game.tap(engine::Vec{160, 335});
        game.erase(16);
        game.type(code);
        game.tap("送信");
        game.waitForPart(answer);
        game.look(std::string("serial-") + code);
        game.tap("戻る");
        game.step(15);
        EXPECT_EQ(game.sees(code), answer == tries[2].second ? 0 : 1) << answer;
    }
    ASSERT_EQ(user().mail.records().size(), mails + 1);
    EXPECT_EQ(user().mail.records()[0].contentId, 5);
}

TEST(StatusTest, ASerialCodeWhoseReplyIsLostCountsAsAccepted)
{
    StatusGame game;
    game.start(place::kSerialCode);
    game.waitUntilGone("connectFernandes.png");
    game.server.spoil("/serial_id/advanced_registration.php", {.cut = true, .times = 1});
    game.tap(engine::Vec{160, 335});
    game.type("HARVEST000000001");
    game.tap("送信");
    game.tap(generalText("Retry"));
    game.waitForPart("受け付けました");
}

TEST(StatusTest, TheMenuLeadsToInquiryAndTitle)
{
    StatusGame game;
    game.start(place::kStatusMenu);
    game.tap(generalText("Inquiry"));
    game.waitUntil([&game] { return !game.javaCalls("openURL").empty(); }, 300);
    game.tap(generalText("GameTitle"));
    game.waitFor(generalText("Cancel"));
    game.tap(generalText("GameTitle"));
    game.waitFor("t_Logo.png");
}

TEST(StatusTest, ThePanelBoardGreetsOnceAndOpensTheLoginPanel)
{
    StatusGame game;
    game.record.set("user_data", userData::kMissions, "1011");
    game.record.set("user_data", userData::kMissionDays, 5);
    game.start(place::kPanelMission);
    game.step(30);  // the scene is still fading in behind the greeting
    game.tap("閉じる");
    game.step(15);
    game.look("panel-board");
    game.tap(engine::Vec{236, 326});  // the log-in panel
    game.waitFor("残り日数：0");
    game.look("panel-login");
    game.tap("閉じる");
    game.step(15);

    game.goTo(place::kHome);
    game.goTo(place::kPanelMission);
    game.tap(generalText("Next"));
    game.tap("閉じる");
    game.step(15);
    EXPECT_EQ(game.record.text("user_data", userData::kMissions), "1001011");
    game.tap(engine::Vec{84, 174});  // the union's panel
    game.tap(generalText("GotoUnion"));
    game.waitFor(place::kUnionMenu);
    EXPECT_TRUE(user().presentBox.isLoaded());
}

TEST(StatusTest, TheRankingTurnsPages)
{
    StatusGame game({.tall = true});
    game.start();
    user().adventure.adventureData.selectAreaId = 1006;
    for (int rank = 1; rank <= 61; ++rank) {
        user().adventure.eventRankingLists[13].push_back({rank == 61 ? user().me.ownId : 0, rank,
                                                          9'999'999 / rank, 101,
                                                          "とても長い名前の魔王の領地%s"});
    }
    game.goTo(place::kRanking);
    EXPECT_EQ(game.sees("cellBg9.png"), 1);
    EXPECT_EQ(game.sees("eventRankingNextButton.png"), 0);
    game.tap("eventRankingPrevButton.png");
    EXPECT_EQ(game.sees("31位"), 1);
    game.look("ranking");
    game.tap("eventRankingTopButton.png");
    EXPECT_EQ(game.sees("eventRankingPrevButton.png"), 0);
    game.goTo(place::kRewardList);
    EXPECT_FALSE(game.reads("報酬準備中"));
    game.look("rewards");
}

TEST(StatusTest, NoticesAndHelpOpenWhatWasChosen)
{
    StatusGame game({.tall = true});
    game.start(place::kInfoList);
    game.look("notices");
    game.tap("次回メンテナンスのお知らせ");
    game.waitFor("城門を閉めます。");
    game.look("notice-page");
    EXPECT_TRUE(game.savedFile("info_read_4.dat"));
    game.tap("returnButton.png");
    game.tap("収穫祭がはじまりました");
    game.waitFor("執事グリム");
    game.look("notice-talk");

    game.goTo(place::kHelpList);
    game.tap("市場");
    game.tap("魔王石の購入");
    game.waitFor("ストアのアカウントを使います。");
}

TEST(StatusTest, TheHelpListReturnsToItsOffsetOnce)
{
    StatusGame game;
    const std::string topic = "ポイントの交換";
    game.start(place::kHelpList);
    game.open("市場", place::kHelpList2);
    const float atTop = game.find(topic).y;
    game.drag({160, 120}, {160, 260});
    game.step(60);
    const float scrolled = game.find(topic).y;
    ASSERT_GT(scrolled, atTop + 30);

    game.open(topic, place::kHelpDetail);
    game.open("returnButton.png", place::kHelpList2);
    EXPECT_NEAR(game.find(topic).y, scrolled, 1);
    game.open("returnButton.png", place::kHelpList);
    game.open("市場", place::kHelpList2);
    EXPECT_NEAR(game.find(topic).y, atTop, 1);

    // Leaving the area forgets the offset too.
    game.drag({160, 120}, {160, 260});
    game.open(topic, place::kHelpDetail);
    game.goTo(place::kHome);
    game.goTo(place::kHelpList);
    game.open("市場", place::kHelpList2);
    EXPECT_NEAR(game.find(topic).y, atTop, 1);

    // So does the end of the game.
    game.drag({160, 120}, {160, 260});
    game.open(topic, place::kHelpDetail);
    game.start(place::kHelpList);
    game.open("市場", place::kHelpList2);
    EXPECT_NEAR(game.find(topic).y, atTop, 1);
}
