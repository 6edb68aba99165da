#include "GameLibs/Core/CPPMyStd.h"
#include "tests/GameLibs/UserData/UserStage.h"

namespace {

class GiftsTest : public UserStage
{
protected:
    GiftsTest()
        : UserStage(
              "USER_ITEM_NUM_MAX@99,USER_MAIL_DISTRIBUTION_TYPE_ITEM@9,"
              "USER_MAIL_DISTRIBUTION_TYPE_GAME_MONEY@4")
    {
    }

    // The server replies with `count` mails, each a minute older than the one before.
    void setMails(int count, const std::string& hour, const std::string& content = "4@0",
                  const std::string& year = "2016")
    {
        std::string mails;
        for (int i = 0; i < count; ++i) {
            mails += ",0@" + std::to_string(i + 1) + "@こんにちは@本文@" + content + "@" + year +
                     "-02-03 " + hour + ":" + std::to_string(59 - i) + ":00@5";
        }
        setReply("/user_mail/select.php", "1," + std::to_string(count) + ",0" + mails);
    }

    std::set<FooterButton>& emphasis = GameData::getInstance().footerEmphasis;
};

}  // namespace

TEST_F(GiftsTest, OnlyNewerMailIsNews)
{
    struct
    {
        int count;
        const char* hour;
        bool isNew;
        const char* year = "2016";
    } const cases[] = {{0, "09", false}, {2, "09", true},  {2, "09", false},
                       {3, "08", false}, {0, "10", false}, {1, "10", false, "2037"},
                       {1, "10", true}};
    for (const auto& c : cases) {
        emphasis.clear();
        setMails(c.count, c.hour, "4@0", c.year);
        load(user.mail);
        EXPECT_EQ(user.mail.records().size(), c.count);
        EXPECT_EQ(user.mail.newMailFlag, c.isNew) << c.hour;
        EXPECT_EQ(emphasis.contains(FooterButton::Home), c.isNew) << c.hour;
        load(user.mail);  // as after a run or a sale, before home has shown the news
        EXPECT_EQ(std::exchange(user.mail.newMailFlag, false), c.isNew) << c.hour;
    }
    const UserMailData& mail = user.mail.records()[0];
    EXPECT_EQ(mail.id, 1u);
    EXPECT_EQ(mail.title, "こんにちは");
    EXPECT_EQ(mail.kind, 4);
    EXPECT_EQ(mail.amount, 5);
    const auto seen = static_cast<std::uint32_t>(CPPMyStd::dateToUnixTime(mail.date));
    std::array<std::uint32_t, 2> file;
    ASSERT_TRUE(CPPMyStd::readRecord("7.dat", file));
    EXPECT_EQ(file, (std::array{seen, 0u}));
}

TEST_F(GiftsTest, OpensOneOrTheFirstTen)
{
    setMails(14, "09");
    load(user.mail);
    user.mail.deleteMailData(3);
    EXPECT_FALSE(user.mail.checkDeleteMailDataResponse());
    ASSERT_TRUE(stepUntil([this] { return user.mail.checkDeleteMailDataResponse(); }));
    EXPECT_EQ(user.mail.records().size(), 13u);
    user.mail.deleteMailDataPlural();
    EXPECT_FALSE(user.mail.checkDeleteMailDataPluralResponse());
    ASSERT_TRUE(stepUntil([this] { return user.mail.checkDeleteMailDataPluralResponse(); }));
    EXPECT_EQ(user.mail.records().size(), 3u);
    EXPECT_EQ(user.mail.records()[0].id, 12u);
    user.mail.deleteMailDataPlural();
    EXPECT_TRUE(user.mail.records().empty());
    EXPECT_EQ(told("/user_mail/open.php"), (std::vector<std::string>{"&id=3", "&all=1", "&all=1"}));
}

// Two mails bring five items each, and the player can hold 99.
TEST_F(GiftsTest, MailWithoutRoomForItsItemsStays)
{
    master.items.take("70\t0\t0\t4");
    for (const auto& [held, left] : {std::pair{89, 0u}, {90, 1u}, {94, 1u}, {95, 2u}}) {
        setReply("/user_item/select.php", "1,1,0,0@70@" + std::to_string(held));
        load(user.items);
        setMails(2, "09", "9@70");
        load(user.mail);
        user.mail.deleteMailDataPlural();
        EXPECT_EQ(user.mail.records().size(), left) << held;
    }
}

TEST_F(GiftsTest, PresentsFromAllies)
{
    setReply("/user_present_box/select.php",
             "1,3,0,42@7@20@いつもありがとう！@9@200101@0@3@204@ラグナ,42@8@21@@4@0@0@100@1@ベル,"
             "42@9@21@@4@0@0@100@1@ベル");
    load(user.presentBox);
    const _UserPresentBoxData& present = user.presentBox.records()[0];
    EXPECT_EQ(present.senderId, 20u);
    EXPECT_EQ(present.message, "いつもありがとう！");
    EXPECT_EQ(present.contentId, 200101);
    EXPECT_EQ(present.amount, 3);
    EXPECT_EQ(present.senderMonster, 204u);
    EXPECT_EQ(present.name, "ラグナ");

    user.presentBox.deletePresentBoxData(7);
    user.presentBox.deletePresentBoxData(9, false);
    EXPECT_EQ(user.presentBox.records().size(), 1u);
    user.presentBox.deletePresentBoxDataPlural();
    EXPECT_TRUE(user.presentBox.records().empty());
    EXPECT_FALSE(user.presentBox.checkDeletePresentBoxDataPluralResponse());
    auto bodies = told();
    EXPECT_EQ(bodies["/user_present_box/open.php"], (std::vector<std::string>{"&id=7", "&all=1"}));
    EXPECT_EQ(bodies["/user_present_box/delete.php"], std::vector<std::string>{"&ids=9"});
    EXPECT_TRUE(user.presentBox.checkDeletePresentBoxDataResponse());
    EXPECT_TRUE(user.presentBox.checkDeletePresentBoxDataPluralResponse());
}

TEST_F(GiftsTest, WishesMoveUp)
{
    struct
    {
        Wishes before;
        std::string wish;  // "": the wish at `place` is deleted
        std::size_t place;
        Wishes after;
    } const cases[] = {
        {{"10:5:1", "11:6:1", "12:7:1"}, "", 0, {"11:6:1", "12:7:1", "0"}},
        {{"0", "0", "12:7:1"}, "", 2, {"0", "0", "0"}},
        {{"10:5:1", "0", "12:7:1"}, "", 0, {"0", "12:7:1", "0"}},
        {{"0", "11:6:1", "0"}, "9:1:1", 2, {"9:1:1", "11:6:1", "0"}},
        {{"10:5:1", "", ""}, "9:1:1", 2, {"10:5:1", "9:1:1", "0"}},
        {{"10:5:1", "11:6:1", "0"}, "9:1:1", 2, {"10:5:1", "11:6:1", "9:1:1"}},
        {{"10:5:1", "11:6:1", "12:7:1"}, "9:1:1", 0, {"9:1:1", "11:6:1", "12:7:1"}},
    };
    for (const auto& [before, wish, place, after] : cases) {
        setReply("/user_present/select.php",
                 "1,1,42@" + before[0] + "@" + before[1] + "@" + before[2]);
        load(user.presents);
        if (wish.empty())
            user.presents.setUserPresentDelete(place);
        else
            user.presents.setUserPresentItem(place, wish);
        EXPECT_EQ(user.presents.wishes(), after);
        EXPECT_EQ(told("/user_present/update.php"),
                  std::vector<std::string>{"&column_no=2,3,4&param=" + after[0] + "," + after[1] +
                                           "," + after[2]});
    }
}

TEST_F(GiftsTest, EveryPresentIsDelivered)
{
    setReply("/user_present/select.php", "1,1,42@0@0@0");
    setReply("/user_present_send/select.php", "1,1,0,0@20@2");
    load(user.presents);
    asked();
    _UserPresentBoxData present;
    present.ownerId = 20;
    present.senderId = 42;
    present.messageNumber = 3;
    present.kind = 9;
    present.contentId = 200101;
    present.amount = 1;
    present.senderMonster = 204;
    present.name = "a,b_c@d&e";
    _UserPresentBoxData second = present;
    second.ownerId = 21;
    second.name = "f";

    // The connection fails at first, and every request goes out again when the player presses
    // Retry.
    for (const char* path : {"/user_present_box/insert.php", "/user_present_send/update.php"}) {
        setReply(path, "", 500);
    }
    const std::time_t now = CPPMyStd::dateToUnixTime("2026-02-03 04:05:06");
    user.presents.send({present, second}, now);
    user.presents.send({present}, now);
    user.presents.send({}, now);
    EXPECT_EQ(user.presents.sentTo(20), 4);
    EXPECT_EQ(user.presents.sentTo(21), 1);
    waitForReplies();
    asked();
    setReply("/user_present_box/insert.php", "1");
    setReply("/user_present_send/update.php", "1");
    link.connectRetry();

    auto bodies = told();
    for (auto& [path, ofPath] : bodies) {
        std::ranges::sort(ofPath);
    }
    const std::string first =
        "&param=20,42,3,9,200101,1,204,a%EF%BC%8Cb%EF%BC%BFc%EF%BC%A0d%26e,1,0";
    EXPECT_EQ(bodies["/user_present_box/insert.php"],
              (std::vector<std::string>{first, first + "_21,42,3,9,200101,1,204,f,1,0"}));
    EXPECT_EQ(bodies["/user_present_send/update.php"],
              (std::vector<std::string>{"&send_id=20", "&send_id=20,21"}));

    // The next day begins without presents.
    setReply("/user_present_send/select.php", "1,0");
    load(user.presents);
    EXPECT_EQ(user.presents.sentTo(20), 0);
}
