#include <gtest/gtest.h>

#include <algorithm>

#include "Classes/Status/Union/StatusUtil.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/MonsterPower.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/Classes/Status/StatusGame.h"

namespace {

constexpr char kPages[] = "/user_friend/select_apply_all.php";

TEST(UnionTest, TypedIdsAndLeadersAreJudged)
{
    StatusGame game;
    game.start();
    const UserData& user = UserData::getInstance();
    const std::pair<std::string, std::string> ids[] = {
        {"", "IDSearchEmpty"},
        {"12&a", "IDSearchHalfWidth"},
        {"000", "IDSearchNotExist"},
        {"4314967926", "IDSearchNotExist"},  // 2^32 more than a member's id
        {std::to_string(user.me.ownId), "IDSearchOwnID"},
        {"0020000630", "IDSearchAlreadyAlly"},
        {"20000593", "IDSearchAlreadySend"},
        {"00123", ""},
    };
    for (const auto& [typed, expected] : ids) {
        const char* const fault = StatusUtil::checkSearchID(typed, user.me.ownId, user.unions);
        EXPECT_EQ(fault ? fault : "", expected) << typed;
    }

    const MasterData& master = user.master;
    EXPECT_EQ(StatusUtil::computeMonsterAtk(master, {}), 1);
    const _GuestUserData armed{
        .leader = {.monsterId = 101, .level = 10},
        .atkWeapon = {.itemId = 10006, .plus = 20, .attack = 3, .attackBonus = 9}};
    EXPECT_EQ(StatusUtil::computeMonsterAtk(master, armed),
              getMonsterAtk(master.monsters.find(101), 10, 0) +
                  2 * (master.items.find(10006).attack + 3));
}

TEST(UnionTest, TheFirstMemberOpensAPanelFillsTheUnionAndBringsThePresents)
{
    StatusGame game({.player = "junior"});
    game.start(place::kPanelMission);
    game.step(30);                   // the scene fades in
    game.tap(engine::Vec{84, 174});  // the union's panel
    game.open(generalText("GotoUnion"), place::kUnionMenu);
    game.open("プレゼント", place::kPresentUnionNull);
    game.look("presents-no-member");
    game.open("returnButton.png", place::kUnionMenu);
    game.look("hub");
    game.open("届いた申請", place::kUnionRequestStatus);
    game.tap("くろねこ男爵");
    game.tap("ことわる");  // brings no panel
    game.waitUntilGone("くろねこ男爵");
    game.tap("まるた");
    game.look("applicant");
    game.tap("承認する");
    game.tap("次へ");
    game.tap("次へ");
    game.close("閉じる");
    game.settle();
    EXPECT_TRUE(game.record.has("allies", {0, 20000260}));
    game.expectServersBooks();

    game.tap("アカツキ");
    game.step(10);
    game.tap(game.find("承認する"));
    game.close("キャンセル");
    EXPECT_EQ(game.asked("/user_friend/apply_yes.php"), 1);

    game.open("returnButton.png", place::kUnionMenu);
    game.open("プレゼント", place::kPresentReceive);
    EXPECT_TRUE(game.sees("うみかぜ"));
    EXPECT_EQ(game.sees("characterIconEmpty.png"), 1);
}

// The applicant came after the start, which has loaded him as a stranger.
TEST(UnionTest, ANewMemberIsOneGuestAndNoStranger)
{
    StatusGame game({.player = "junior"});
    game.start();
    const UserUnion& unions = UserData::getInstance().unions;
    ASSERT_FALSE(unions.others().empty());
    const _GuestUserData stranger = unions.others().front();
    game.record.clear("applicants");
    game.record.add("applicants", {stranger.ownId});
    game.goTo(place::kUnionRequestStatus);
    game.tap(stranger.name);
    game.tap("承認する");
    game.waitUntil([&unions] { return unions.friendTotal() == 1; });
    EXPECT_EQ(std::ranges::count(unions.others(), stranger.ownId, &_GuestUserData::ownId), 0);
    const UserUnion::Players guests = unions.getGetFriendDataLoginLimit();
    ASSERT_EQ(guests.size(), 1u);
    EXPECT_EQ(guests[0].loginTime, stranger.loginTime);
}

TEST(UnionTest, ApplicationsComeInPagesAndARefusedAnswerLeavesItsRow)
{
    StatusGame game;
    game.enter("届いた申請", place::kUnionRequestStatus);
    const int asked = game.asked(kPages);
    for (int pull = 0; pull < 5; ++pull) {
        game.drag({160, 70}, {160, 360});
        game.settle();
    }
    EXPECT_EQ(game.asked(kPages), asked + 1);
    EXPECT_EQ(game.sent(kPages, "page"), "2");
    game.step(40);
    game.look("applications-end");
    EXPECT_TRUE(game.sees("ヒイラギ") && game.sees("まるた"));

    game.server.spoil("/user_friend/apply_yes.php", {.refusal = {"MY_FRIEND_MAX_ERROR", {"full"}}});
    game.tap("ヒイラギ");
    game.tap("くわしく見る");
    game.look("leader");
    game.tap("戻る");
    game.tap("承認する");
    game.waitFor("同盟の枠がいっぱいです");
    game.close();
    game.server.heal("/user_friend/apply_yes.php");
    game.world.remove("others", {standin::other::kName, "ヒイラギ"});  // deletes the account
    game.tap("ヒイラギ");
    game.tap("承認する");
    game.waitFor(popupText("SearchNg"));
    game.close();
    game.tap("ヒイラギ");
    game.tap("ことわる");
    game.waitUntilGone("ヒイラギ");
    EXPECT_EQ(game.record.rows("applicants").size(), 11u);

    // An answer to an applicant of the first page counts in the hub's badge too.
    game.tap("トウフ師匠");
    game.tap("ことわる");
    game.waitUntilGone("トウフ師匠");
    game.open("returnButton.png", place::kUnionMenu);
    EXPECT_TRUE(game.sees("10"));
}

TEST(UnionTest, APageThatComesLateShowsItsFirstRow)
{
    StatusGame game;
    game.enter("届いた申請", place::kUnionRequestStatus);
    game.server.spoil(kPages, {.cut = true, .times = 1});
    while (!game.sees("もう一度")) {
        game.drag({160, 70}, {160, 360});
    }
    EXPECT_FALSE(game.sees("ヒイラギ"));
    game.tap("もう一度");
    game.settle();
    EXPECT_TRUE(game.sees("ヒイラギ"));
}

// The server's pages hold ten applicants each, without those that were answered.
TEST(UnionTest, AnsweringApplicantsHidesNoOthers)
{
    for (const bool tall : {false, true}) {
        StatusGame game({.tall = tall});
        for (const int more : {20000334, 20000371, 20000445}) {
            game.record.add("applicants", {more});
        }
        game.enter("届いた申請", place::kUnionRequestStatus);
        const auto rejectFirst = [&game] {
            const std::size_t left = game.record.rows("applicants").size() - 1;
            game.tapFirstRow();
            game.tap("ことわる");
            game.waitUntil([&] { return game.record.rows("applicants").size() == left; });
            game.settle();
            game.step(10);
        };
        for (int i = 0; i < 3; ++i) {
            rejectFirst();
        }
        game.drag({160, 70}, {160, 360});
        game.drag({160, 70}, {160, 360});
        game.settle();
        for (const standin::Row& applicant : game.record.rows("applicants")) {
            game.scrollTo(game.world.text("others", {0, applicant[0]}, standin::other::kName));
        }
        game.look(tall ? "applications-left-tall" : "applications-left");

        game.start(place::kUnionMenu);
        game.record.add("applicants", {20000556});
        game.open("届いた申請", place::kUnionRequestStatus);
        while (!game.record.rows("applicants").empty()) {
            rejectFirst();  // no pull brings the second page
        }
        EXPECT_EQ(UserData::getInstance().unions.appliedCount(), 0);
        EXPECT_FALSE(game.sees("名前："));
    }
}

// The server's first page has a row less than places.
TEST(UnionTest, ADeletedApplicantHidesNoOthers)
{
    StatusGame game;
    game.world.remove("others", {0, 20000408});
    game.enter("届いた申請", place::kUnionRequestStatus);
    game.drag({160, 70}, {160, 360});
    game.drag({160, 70}, {160, 360});
    game.settle();
    game.scrollTo("ヒイラギ");  // on the second page
}

TEST(UnionTest, MembersAreSortedFilteredAndRemoved)
{
    StatusGame game({.tall = true});
    game.world.set("others", {0, 20001111}, standin::other::kName, "%s&_とても長い名前の大魔王");
    game.enter("同盟の一覧", place::kMyUnionList);
    game.look("members-tall");
    EXPECT_TRUE(game.sees("18"));
    game.tap("sortButtonLv.png");
    game.look("members-by-play-tall");
    EXPECT_TRUE(game.sees("シトラス") && !game.sees("どんぐり") && !game.sees("999"));

    game.server.spoil("/user_friend/delete.php", {.cut = true, .times = 1});
    game.tap("シトラス");
    game.tap("くわしく見る");
    game.look("leader-tall");
    game.tap("戻る");
    game.tap("同盟をやめる");
    game.look("remove-tall");
    game.tap("解除する");
    game.tap(generalText("Retry"));
    game.waitForPart("解除しました");
    game.close();
    EXPECT_FALSE(game.sees("シトラス") || game.record.has("allies", {0, 20000889}));

    game.tap("allButton.png");
    game.tap("unionButton.png");
    EXPECT_EQ(game.sees("名前："), 2);
    game.tap("きなこ");
    game.tap("申請を取り消す");
    game.tap("解除する");
    game.waitForPart("解除しました");
    game.close();
    game.look("applied-tall");
    EXPECT_EQ(game.record.rows("applied").size(), 1u);
    EXPECT_TRUE(game.sees("16"));
}

TEST(UnionTest, AMemberMayHaveNoLastLogin)
{
    StatusGame game;
    game.start();
    game.server.spoil("/user_data/select.php", {.body = "1,1,"});
    game.goTo(place::kMyUnionList);
    game.tap("sortButtonLv.png");
    EXPECT_TRUE(game.sees("999"));
}

TEST(UnionTest, TheCheersOfADeletedPlayerAreLeftOut)
{
    StatusGame game;
    game.world.remove("others", {standin::other::kName, "シトラス"});
    game.start(place::kUnionYellIndex);
    game.waitUntil([&game] { return game.reads("ラグナさんからエール"); });
    EXPECT_FALSE(game.reads("シトラス"));
}

TEST(UnionTest, CheersBringSpins)
{
    StatusGame game;
    for (int hour = 0; hour < 60; ++hour) {
        game.record.add("cheers", {hour == 59 ? 20000852 : 20000741, "{now-3d}"});
    }
    game.enter("エール", place::kUnionYellIndex);
    game.waitForPart("2015/08/01 ラグナ");
    game.look("cheer-hub");
    const std::string last = "2015/07/29 どんぐり" + generalText("YellLogMsg");
    EXPECT_FALSE(game.sees(last)) << "sixty cheers can't be read at once";
    game.scrollTo(last);
    game.look("cheer-hub-end");
    game.open("エールをおくる", place::kUnionYellList);
    game.tap("ジンジャー");
    game.tap("決定");
    game.waitForPart("エールをおくりました");
    game.look("cheered");
    game.close();
    game.look("cheer-list");
    const long spins = game.record.number("user_data", userData::kMaterialSpins);
    for (const char* result : {"みんなにエールをおくりました", "きょうは全員におくりずみです"}) {
        game.tap("allYellButton.png");
        game.waitFor(result);
        game.close();
    }
    game.tapFirstRow();
    EXPECT_FALSE(game.sees("決定"));
    game.open("returnButton.png", place::kUnionYellIndex);
    EXPECT_TRUE(game.sees(std::to_string(spins + 13)));

    game.open("素材スロット", place::kMaterialSlot);
    game.tap(engine::Vec{160, 240});
    game.waitFor(generalText("Again"));
    game.open("戻る", place::kUnionYellIndex);
    EXPECT_TRUE(game.sees(std::to_string(spins + 12)));
}

TEST(UnionTest, TheInviterIsFoundByIdAndRegisteredOnce)
{
    StatusGame game({.player = "junior"});
    game.record.set("user_chara", chara::kLevel, 14);  // the last one that may name an inviter
    game.enter("同盟をさがす", place::kUnionSearch);
    game.look("search");
    game.open("招待してくれた人のID", place::kUnionSearchID);
    game.searchId(std::to_string(UserData::getInstance().me.ownId));
    EXPECT_TRUE(game.sees("それはあなたのIDです"));
    game.searchId("77");
    game.waitFor("そのIDの魔王は見つかりませんでした");
    game.look("search-not-found");
    game.close();
    game.look("search-id");
    EXPECT_TRUE(game.sees("77"));

    game.searchId("20000445");
    game.waitFor(place::kUnionSearchResult);
    game.look("search-result");
    game.tap("くわしく見る");
    game.close();
    game.tap("申請する");
    game.waitForPart("同盟を申請しました");
    game.look("applied");
    game.open("戻る", place::kUnionSearch);
    EXPECT_EQ(game.record.rows("invited_by"), standin::Table{{"20000445"}});
    EXPECT_FALSE(game.sees("招待してくれた人のID"));

    // That application has taken the last room.
    game.open("一覧からさがす", place::kUnionSearchList);
    game.look("candidates");
    game.tapFirstRow();
    game.tap("申請する");
    game.look("union-full");
    game.open(generalText("Extension"), place::kExtension);
    EXPECT_EQ(game.asked("/user_friend/insert.php"), 1);
}

TEST(UnionTest, AFullUnionIsExtendedUpToTheServersLimit)
{
    StatusGame game({.player = "junior"});
    game.record.add("applied", {20000445});
    game.world.set("define", "USER_CHARA_UNION_LV_MAX", 1);  // the table has more levels
    game.start(place::kUnionSearchList);
    game.tapFirstRow();
    game.tap("申請する");
    game.step(10);
    EXPECT_TRUE(game.sees(popupText("UnionFull")));
    EXPECT_FALSE(game.sees(generalText("Extension")));
}

TEST(UnionTest, TheMembersThatTheStartLeavesOutCountToo)
{
    StatusGame game;
    game.record.set("user_chara", chara::kUnion, 1);
    for (const int id : {186, 1185, 1222, 1259, 1296, 1333, 1370, 1407, 1444}) {
        game.record.add("allies", {20'000'000 + id, "{now-1d}", 0});
    }
    game.start(place::kPresentReceive);
    const UserData& user = UserData::getInstance();
    ASSERT_EQ(user.unionLimit(), 27);  // for 25 members and two applications
    EXPECT_TRUE(user.isUnionFull());
    const standin::Table allies = game.record.rows("allies");
    const auto leftOut = std::ranges::find_if(allies, [&user](const standin::Row& ally) {
        return StatusUtil::checkSearchID(ally[0], 0, user.unions) == nullptr;
    });
    ASSERT_NE(leftOut, allies.end());
    const std::string id = leftOut->front();

    game.open("presentSendButton.png", place::kPresentSendItemSelect);
    game.tap(game.find("×6"));
    game.waitFor(place::kPresentSendMenu);
    game.look("present-members");
    game.scrollTo(game.world.text("others", {0, id}, standin::other::kName));

    game.start(place::kUnionSearchID);
    game.settle();
    game.searchId(id);
    EXPECT_TRUE(game.sees(generalText("IDSearchAlreadyAlly")));
}

TEST(UnionTest, EachRefusalOfAnApplicationHasAWayOn)
{
    StatusGame game({.tall = true});
    game.enter("同盟をさがす", place::kUnionSearch);
    game.open("一覧からさがす", place::kUnionSearchList);
    game.look("candidates-tall");
    const int rows = game.sees("名前：");
    for (const auto& [code, button] : {std::pair{"YOU_FRIEND_MAX_ERROR", "戻る"},
                                       {"DATA_NONE", "戻る"},
                                       {"FRIEND_FINISHED_ERROR", "閉じる"},
                                       {"ALREADY_APPLY_ERROR", "閉じる"}}) {
        game.server.spoil("/user_friend/insert.php", {.refusal = {code, {"no"}}, .times = 1});
        game.tapFirstRow();
        game.tap("申請する");
        game.close(button);
    }
    game.tapFirstRow();
    game.tap("申請する");
    game.waitForPart("同盟を申請しました");
    game.close();
    EXPECT_EQ(game.sees("名前："), rows - 1);
    EXPECT_EQ(game.record.rows("applied").size(), 3u);

    game.open("returnButton.png", place::kUnionSearch);
    game.open("IDでさがす", place::kUnionSearchID);
    for (const char* script : {"/user_chara/select.php", "/user_monster/select.php"}) {
        game.server.spoil(script, {.body = "1,0", .times = 1});
        game.searchId("20001444");
        game.waitFor("そのIDの魔王は見つかりませんでした");
        game.close();
    }
}

}  // namespace
