#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserUnion.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/UserData/OtherPlayers.h"
#include "tests/GameLibs/UserData/UserStage.h"

namespace {

// The end of every record: a leader, its weapon and guard, and the steps of its quest.
const std::string kFighter = "@301@45@120@3@7@21@22@905@10201@2@2@5@6@7@8@100002@1@3@9@10@11@12@4";
const std::string kExtensions = "@1@2@3@4@5";

constexpr int kDeletedAlly = 3;

std::string member(int ownId)
{
    return std::to_string(ownId) + "@アルル@0@33@7" + kExtensions +
           "@2026-01-02 03:04:05@2026-01-03 03:04:05@" + (ownId % 2 ? "1" : "0") + kFighter + "@1";
}

std::string applicant(int ownId)
{
    return std::to_string(ownId) + "@ルルー@0@12@0" + kExtensions + kFighter;
}

std::string stranger(int ownId, const std::string& fighter = kFighter)
{
    return std::to_string(ownId) + "@シェゾ@900@25@2@2026-01-03 03:04:05" + fighter;
}

std::vector<std::uint32_t> ids(const UserUnion::Players& players)
{
    std::vector<std::uint32_t> ids;
    for (const _GuestUserData& player : players) {
        ids.push_back(player.ownId);
    }
    return ids;
}

using Ids = std::vector<std::uint32_t>;

class UserUnionTest : public UserStage
{
protected:
    UserUnionTest()
        : UserStage(
              "OTHERS_UNION_SEARCH_LV@5,USER_CHARA_LV_MAX@200,GUEST_REMAIN_TIME@3600,"
              "SERVER_RETURN_CODE_MY_FRIEND_MAX_ERROR@30,SERVER_RETURN_CODE_DATA_NONE@10")
    {
    }

    void SetUp() override
    {
        UserStage::SetUp();
        setReply("/user_friend/select_all.php",
                 "1,60,0,60," + member(1) + "," + member(2) + "," + member(3));
        setReply("/user_friend/select_apply_all.php",
                 "1,2,0,0,0," + applicant(11) + "," + applicant(12));
        setReply("/user_friend/select_apply_count.php", "1,2");
        setReply("/user_friend/select_others_all.php",
                 "1,2,0," + stranger(21) + "," + stranger(22));
        setReply("/user_present/select.php", [](const httplib::Request& request, auto& reply) {
            const std::string id = request.get_param_value("where_own_id");
            const bool isDeleted = id == std::to_string(kDeletedAlly);
            reply.set_content(isDeleted ? "10,no account" : "1,1," + id + "@9:" + id + ":1@0@4:7:2",
                              "text/plain");
        });
    }

    template <class Check>
    void wait(Check check)
    {
        ASSERT_TRUE(stepUntil(check));
    }

    UserUnion& unions = user.unions;
};

}  // namespace

TEST_F(UserUnionTest, KnowsTheOtherPlayers)
{
    user.me.level = 3;
    load(unions);
    EXPECT_EQ(ids(unions.friends()), (Ids{1, 2, 3}));
    EXPECT_EQ(unions.friendTotal(), 60);
    EXPECT_EQ(ids(unions.getGetFriendDataLoginLimit()), (Ids{1, 3}));

    const _GuestUserData& ally = unions.friends()[0];
    EXPECT_TRUE(ally.friendFlag);
    EXPECT_TRUE(ally.replyFlag);
    EXPECT_EQ(ally.name, "アルル");
    EXPECT_EQ(ally.level, 33);
    EXPECT_EQ(ally.titleId, 7u);
    EXPECT_EQ(ally.guestTime, CPPMyStd::dateToUnixTime("2026-01-02 03:04:05"));
    EXPECT_EQ(ally.presents, (Wishes{"9:1:1", "0", "4:7:2"}));
    EXPECT_EQ(unions.friends()[2].presents, kNoWishes);  // the account of kDeletedAlly is gone

    const _GuestUserData& asked = unions.applyList()[1];
    EXPECT_EQ(asked.presents[0], "9:12:1");
    const _GuestUserData& other = unions.others()[1];
    EXPECT_EQ(other.loginTime, CPPMyStd::dateToUnixTime("2026-01-03 03:04:05"));
    EXPECT_EQ(other.leaderUniqueId, 900u);

    for (const _GuestUserData* player : {&ally, &asked, &other}) {
        EXPECT_EQ(player->leader.monsterId, 301u);
        EXPECT_EQ(player->leader.styleId, 905u);
        EXPECT_EQ(player->atkWeapon.itemId, 10201u);
        EXPECT_EQ(player->atkWeapon.attackBonus, 7);
        EXPECT_EQ(player->defWeapon.defenceBonus, 12);
        EXPECT_EQ(player->monstersQuestStep, 4);
    }
}

TEST_F(UserUnionTest, AnAtSignInANameShiftsNoFigure)
{
    for (const std::string name : {"ab@cd", "@なまえ", "a@b@c", "123", ""}) {
        setReply("/user_friend/select_others_all.php",
                 "1,1,0," + CPPMyStd::strReplace(stranger(21), "シェゾ", name));
        unions.getOther();
        wait([this] { return unions.checkGetOtherRequestData(); });
        EXPECT_EQ(unions.others().at(0).name, name);
        EXPECT_EQ(unions.others().at(0).level, 25) << name;
        EXPECT_EQ(unions.others().at(0).leader.monsterId, 301u) << name;
    }
}

TEST_F(UserUnionTest, ABlankBeforeAFigureIsNoPartOfTheName)
{
    setReply("/user_friend/select_others_all.php",
             "1,1,0," + CPPMyStd::strReplace(stranger(21), "@", "@ "));
    unions.getOther();
    wait([this] { return unions.checkGetOtherRequestData(); });
    EXPECT_EQ(unions.others().at(0).level, 25);
}

TEST_F(UserUnionTest, LooksForStrangersOfAboutTheSameLevel)
{
    const std::pair<int, const char*> cases[] = {
        {3, "&lv_min=1&lv_max=8"}, {60, "&lv_min=55&lv_max=65"}, {198, "&lv_min=193&lv_max=200"}};
    for (const auto& [level, range] : cases) {
        user.me.level = level;
        unions.getOther();
        EXPECT_EQ(told("/user_friend/select_others_all.php"),
                  std::vector<std::string>{std::string("&column_no=1,2,3,6,16") + range +
                                           "&get_login_date=1"});
    }
    wait([this] { return unions.checkGetOtherRequestData(); });
    unions.deleteOtherData(99);
    unions.deleteOtherData(21);
    EXPECT_EQ(ids(unions.others()), Ids{22});
}

TEST_F(UserUnionTest, AsksForLeadersThatTheListDoesNotKnow)
{
    const std::string unknown = "@0@0@0@0@0@0@0@0@0@0@0@0@0@0@0@0@0@0@0@0@0@0@0";
    setReply("/user_friend/select_others_all.php", "1,4,0," + stranger(20, unknown) + "," +
                                                       stranger(21, unknown) + "," +
                                                       stranger(22, unknown) + "," + stranger(23));
    setReply("/user_monster/select.php", [](const httplib::Request& request, auto& reply) {
        const std::string id = request.get_param_value("where_own_id");
        reply.set_content(id == "22"   ? "1,1,0,0@900@302@5@6@7@8@21@0@0@0@0,3"
                          : id == "21" ? "1,0"
                                       : "10,no account",
                          "text/plain");
    });
    setReply("/user_weapon/select.php", "1,1,0,0@21@10301@2@4@0@0@0@5@6");
    unions.getOther();
    wait([this] { return unions.checkGetOtherRequestData(); });
    EXPECT_EQ(ids(unions.others()),
              (Ids{22, 23}));  // player 21 no longer owns the leader, and 20 is gone
    EXPECT_EQ(unions.others()[0].leader.monsterId, 302u);
    EXPECT_EQ(unions.others()[0].atkWeapon.plus, 4);
    EXPECT_EQ(unions.others()[0].monstersQuestStep, 3);
    EXPECT_EQ(told("/user_weapon/select.php"), std::vector<std::string>{"&where_own_id=22&ids=21"});
}

TEST_F(UserUnionTest, GuestsAreDrawnByChance)
{
    UserUnion::Players players(40);
    for (std::uint32_t i = 0; i < 40; ++i) {
        players[i].ownId = i;
        players[i].guestTime = i < 20 ? 10000 : 0;
    }
    EXPECT_EQ(ids(getRandGuestData(players, 40)), ids(players));

    const Ids drawn = ids(getRandGuestData(players, 30));
    EXPECT_EQ(drawn.size(), 30u);
    EXPECT_EQ(std::set(drawn.begin(), drawn.end()).size(), 30u);
    EXPECT_FALSE(std::ranges::is_sorted(drawn));

    // Half of the players can't be a guest until an hour has passed.
    EXPECT_EQ(getRandGuestData(players, 40, 10000 + 3599).size(), 20u);
    EXPECT_EQ(getRandGuestData(players, 40, 10000 + 3600).size(), 40u);
    const Ids rested = ids(getRandGuestData(players, 30, 10000));
    EXPECT_GE(rested.size(), 10u);
    EXPECT_LE(rested.size(), 20u);
    EXPECT_TRUE(std::ranges::all_of(rested, [](std::uint32_t id) { return id >= 20; }));
}

TEST_F(UserUnionTest, RemembersHowManyHadApplied)
{
    const std::pair<int, bool> cases[] = {{0, false}, {2, true}, {2, false}, {1, false}, {2, true}};
    for (const auto& [count, isNew] : cases) {
        setReply("/user_friend/select_apply_count.php", "1," + std::to_string(count));
        unions.getAppliedUserCount();
        wait([this] { return unions.checkGetAppliedUserCount(); });
        EXPECT_EQ(unions.appliedCount(), count);
        EXPECT_EQ(unions.newAppliedFlag, isNew) << count;
        unions.getAppliedUserCount();  // as after a run, before home has shown the news
        wait([this] { return unions.checkGetAppliedUserCount(); });
        EXPECT_EQ(std::exchange(unions.newAppliedFlag, false), isNew) << count;
    }
}

TEST_F(UserUnionTest, ListsFollowAcceptedRequests)
{
    load(unions);
    unions.getAppliedUser(1);
    wait([this] { return unions.checkGetAppliedUser(); });

    unions.answerApplied(11, true);
    EXPECT_FALSE(unions.checkAnswerApplied());
    wait([this] { return unions.checkAnswerApplied(); });
    EXPECT_EQ(ids(unions.friends()), (Ids{1, 2, 3, 11}));
    EXPECT_TRUE(unions.friends().back().friendFlag);
    EXPECT_EQ(unions.appliedCount(), 1);
    for (const std::uint32_t id : {12, 77}) {
        unions.answerApplied(id, false);
        wait([this] { return unions.checkAnswerApplied(); });
    }
    EXPECT_EQ(unions.appliedCount(), 0);
    EXPECT_TRUE(unions.appliedList().empty());
    setReply("/user_friend/select_apply_count.php", "1,1");  // at the next launch
    unions.getAppliedUserCount();
    wait([this] { return unions.checkGetAppliedUserCount(); });
    EXPECT_TRUE(unions.newAppliedFlag);

    unions.deleteFriendData(2);
    wait([this] { return unions.checkDeleteFriendRequestData(); });
    EXPECT_EQ(ids(unions.friends()), (Ids{1, 3, 11}));
    EXPECT_EQ(unions.friendTotal(), 60);
    setReply("/user_friend/delete.php", "10,no account");
    unions.deleteFriendData(kDeletedAlly);
    wait([this] { return unions.checkDeleteFriendRequestData(); });
    EXPECT_EQ(ids(unions.friends()), (Ids{1, 11}));

    unions.cancelApply(12);
    wait([this] { return unions.checkCancelApply(); });
    EXPECT_EQ(ids(unions.applyList()), Ids{11});

    setReply("/user_friend/select_apply_all.php", "1,1,0,0,0," + applicant(13));
    unions.applyFriend(13);
    wait([this] { return unions.checkApplyRequestData() && unions.checkGetApplyUser(); });
    EXPECT_EQ(ids(unions.applyList()), Ids{13});
    EXPECT_EQ(unions.applyList()[0].presents[2], "4:7:2");
}

TEST_F(UserUnionTest, ARefusedRequestIsNotDone)
{
    load(unions);
    setReply("/user_friend/insert.php", "30,full");
    unions.applyFriend(21);
    waitForReplies();
    for (int frame = 0; frame < 3; ++frame) {
        EXPECT_FALSE(unions.checkApplyRequestData());
    }
    EXPECT_EQ(above.shown, (std::vector<Above::Shown>{{Notice::UnionFull, 30, ""}}));
    unions.giveUpRequests();
    EXPECT_TRUE(unions.checkApplyRequestData());

    setReply("/user_friend/insert.php", "1,0");
    unions.applyFriend(22);
    wait([this] { return unions.checkApplyRequestData(); });
}
