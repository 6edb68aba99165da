#include "GameLibs/UserData/ColumnNumbers.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"

#include <filesystem>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/Phone.h"
#include "tests/GameLibs/UserData/UserStage.h"

namespace {

using UserDataTest = UserStage;

constexpr const char* kIgnore = "&common_proc_ignore_flgs=1";

}  // namespace

TEST_F(UserDataTest, ATableIsAskedForAndRead)
{
    setReply("/user_monster/select.php",
             "1,2,0,0@11@301@45@120@3@7@21@22@0@905@1,0@12@302@1@0@0@0@0@0@0@0@0,beyond the count");
    load(user.monsters);
    EXPECT_EQ(user.monsters.records().size(), 2u);
    const _UserMonsterData& monster = user.monsters.find(11);
    EXPECT_EQ(monster.monsterId, 301u);
    EXPECT_EQ(monster.level, 45);
    EXPECT_EQ(monster.guardId, 22u);
    EXPECT_EQ(monster.styleId, 905u);
    EXPECT_TRUE(monster.favorite);
    EXPECT_EQ(user.monsters.find(999).monsterId, 0u);
    EXPECT_EQ(user.monsters.records().size(), 2u);
}

// --- The player's own record

TEST_F(UserDataTest, ReadsWhatThePlayerOwns)
{
    setReply(
        "/user_data/select.php",
        "1,1,-5@1200@30@5@101@7@8@9@10@11@2026-01-02 03:04:05@2026-01-03 00:00:00@16@0@18@19@20@"
        "21@22@1000000000@24@25@1001000010@27@11@29@30@31");
    load(user.dataColumns);
    EXPECT_EQ(told("/user_data/select.php"),
              std::vector<std::string>{"&column_no=2,3,4,5,6,7,8,9,10,11,12,13,16,17,18,19,20,21,"
                                       "22,23,24,25,26,27,28,29,30,31"});
    EXPECT_EQ(user.me.paidStones, 999999999);
    EXPECT_EQ(user.me.freeStones, 999999999);
    EXPECT_EQ(user.me.gold, 1200);
    EXPECT_EQ(user.me.medals, 11);
    EXPECT_EQ(user.me.registeredAt, CPPMyStd::dateToUnixTime("2026-01-03 00:00:00"));
    EXPECT_EQ(user.me.stampDay, 16);
    EXPECT_EQ(user.me.loginStamp, 21);
    EXPECT_EQ(user.me.souls, 31);
    EXPECT_EQ((std::array{user.me.freeGoldSummons, user.me.freeStyleChanges,
                          user.me.freeSkillChanges, user.me.freeHeals}),
              (std::array{8, 24, 25, 27}));
    EXPECT_TRUE(user.tutorial.tutorialFlg.test(2) && !user.tutorial.tutorialFlg.test(1));
    EXPECT_EQ(user.tutorial.tutorialFlgMission.count(), 2u);  // of nine
    EXPECT_EQ(user.tutorial.getTutorialFlgAllMission(), "1000010");
    EXPECT_TRUE(user.tutorial.biginnerFlg.test(1));

    for (const auto& [number, buttons] :
         {std::pair{0, "00000"}, {3, "11000"}, {5, "11100"}, {6, "11101"}, {7, "11111"}}) {
        user.tutorial.tutorialNum = number;
        for (int button = 1; button <= 5; ++button) {
            EXPECT_EQ(user.tutorial.opensFooterButton(button), buttons[button - 1] == '1')
                << number;
        }
    }

    setReply("/user_data/select.php", "1,1,61@0@63@64@65@0");
    load(user.stampColumns);
    EXPECT_EQ(told("/user_data/select.php"),
              std::vector<std::string>{"&column_no=16,17,18,21,22,0"});
    EXPECT_EQ(user.me.stampDay, 61);
    EXPECT_EQ(user.me.loginStamp, 64);
    EXPECT_EQ(user.me.gold, 1200);

    // A reply without a record is no reply.
    setReply("/user_data/select.php", "1");
    user.dataColumns.select();
    waitForReplies();
    EXPECT_FALSE(user.dataColumns.checkSelect());
    EXPECT_EQ(user.me.gold, 1200);
    EXPECT_EQ(user.tutorial.tutorialNum, 7);
}

TEST_F(UserDataTest, ARewardAsGuestMayBeEmpty)
{
    for (const auto& [reply, reward] : {std::pair{"1,1,70", 70}, {"1,1,", 0}}) {
        setReply("/user_data/select.php", reply);
        load(user.guestRewardColumn);
        EXPECT_EQ(user.me.guestReward, reward) << reply;
    }
}

TEST_F(UserDataTest, LevelsGiveRoomAndExtensionsMore)
{
    setReply("/user_chara/select.php",
             "1,1,ノワール@10@55@3@1@2@1@1@5@18@20@2026-01-02 03:04:05@9@3@2");
    EXPECT_EQ(user.extensionValue(ExtensionKind::MonsterBox), 20);
    EXPECT_EQ(user.extensionValue(ExtensionKind::MakeTime), 100);
    load(user.charaColumns);
    EXPECT_EQ(user.me.name, "ノワール");
    EXPECT_EQ(user.me.level, 3);
    EXPECT_EQ(user.me.extension(ExtensionKind::Union), 5);
    EXPECT_EQ(user.me.actionPointMax, 20);
    EXPECT_EQ(user.me.avatarId, 2u);

    user.levels.take("1\t1\t2\t0\n2\t1\t0\t1\n3\t2\t1\t1\n4\t1\t9\t9");
    EXPECT_EQ(user.levels.unionRoom(user.me.level), 13);
    EXPECT_EQ(user.levels.heroGauge(user.me.level), 12);
    master.extensions[1].take("1\t3\t20\n2\t5\t35\n3\t9\t50");
    EXPECT_EQ(user.extensionValue(ExtensionKind::MonsterBox), 35);
    user.setExtensionData(ExtensionKind::MonsterBox, 3);
    EXPECT_EQ(user.extensionValue(ExtensionKind::MonsterBox), 50);
    EXPECT_EQ(CPPMyStd::readFile("extension.dat"), std::string("\1\0\3\0\1\0\1\0\5\0", 10));
}

TEST_F(UserDataTest, TellsTheServerWhatThePhoneHasWritten)
{
    CPPMyStd::writeFile("1.dat", "a&b");
    GameData::getInstance().otherDevice = true;
    setReply("/user_setting/select.php", "1,1,secret@0@1@1@0@1@1@0@a&b@4.2.0@1");
    load(user.settingColumns);
    EXPECT_EQ(told("/user_setting/select.php"),
              std::vector<std::string>{"&column_no=2,3,4,5,6,7,8,9,10,11,12&cid_skip=1"});
    EXPECT_EQ(user.settings.password, "secret");
    EXPECT_EQ(user.settings.music, 1);
    EXPECT_EQ(user.settings.reviewedVersion, "4.2.0");

    EXPECT_TRUE(told("/user_setting/update.php").empty());

    // The columns that an older record lacks keep their values.
    setReply("/user_setting/select.php", "1,1,other@0@1@0@0@1@1@0");
    load(user.settingColumns);
    EXPECT_EQ(user.settings.password, "other");
    EXPECT_EQ(user.settings.reviewedVersion, "4.2.0");
    EXPECT_EQ(user.settings.repeatDialogues, 1);
    EXPECT_TRUE(told("/user_setting/update.php").empty());

    CPPMyStd::writeFile("1.dat", "c&d");
    load(user.settingColumns);
    EXPECT_EQ(told("/user_setting/update.php"),
              std::vector<std::string>{std::string("&column_no=10&param=c%26d") + kIgnore});
}

TEST_F(UserDataTest, SendsColumnsInTheirOrderAndLosesNone)
{
    const std::string path = "/user_chara/update.php";
    EXPECT_TRUE(user.charaUpdate.send({{CharaColumn::Party, "2"}, {CharaColumn::Leader, "5512"}}));
    EXPECT_EQ(told(path),
              std::vector<std::string>{std::string("&column_no=3,18&param=5512,2") + kIgnore});
    EXPECT_TRUE(user.charaUpdate.check());

    for (const int column : {0, 20}) {
        EXPECT_FALSE(user.charaUpdate.send({{column, "1"}, {3, "1"}}));
    }
    EXPECT_TRUE(told(path).empty());

    // After a failure the next update also carries the failed one's columns, so a retry loses none.
    setReply(path, "99,no");
    user.charaUpdate.send({{CharaColumn::Leader, "1"}, {CharaColumn::Title, "7"}});
    waitForReplies();
    user.charaUpdate.send({{CharaColumn::Leader, "2"}});
    waitForReplies();
    EXPECT_FALSE(user.charaUpdate.check());
    asked();
    setReply(path, "1");
    link.connectRetry();
    EXPECT_EQ(told(path), std::vector<std::string>{"&column_no=3,16&param=2,7"});
    EXPECT_TRUE(user.charaUpdate.check());
}

// --- The account on this device

TEST_F(UserDataTest, ANewDeviceGetsAnAccount)
{
    EXPECT_FALSE(user.baseInit());
    CPPMyStd::writeFile("3.dat", std::string(4, '\0'));  // torn by a power failure
    CPPMyStd::writeFile("4.dat", "Velnor/4.3.0(Phone):0");
    EXPECT_FALSE(user.baseInit());
    setReply("/regist/regist.php", "1,77");
    user.registUserIDPass();
    EXPECT_FALSE(user.checkRegistUserIDPass());
    ASSERT_TRUE(stepUntil([this] { return user.checkRegistUserIDPass(); }));
    EXPECT_EQ(asked()[0].body, "own_id=0&os_type=2");
    EXPECT_EQ(user.me.ownId, 77u);
    EXPECT_EQ(CPPMyStd::readFile("3.dat"), std::string("\115\0\0\0", 4));

    user.dataColumns.select();
    waitForReplies();
    EXPECT_EQ(asked()[0].body.substr(0, 9), "own_id=77");
}

// Cut to 32 bits, another id could be that of an older account.
TEST_F(UserDataTest, ANewAccountNeedsAnIdThatFits)
{
    const std::pair<const char*, unsigned> ids[] = {
        {"0", 0},
        {"4294967303", 0},
        {"550e8400-e29b-41d4-a716-446655440000", 0},
        {"4294967295", 4294967295},
        {" 0077", 77},
    };
    for (const auto& [sent, id] : ids) {
        UserData newcomer(user.master);
        setReply("/regist/regist.php", std::string("1,") + sent);
        newcomer.registUserIDPass();
        waitForReplies();
        EXPECT_EQ(newcomer.checkRegistUserIDPass(), id != 0) << sent;
        EXPECT_EQ(newcomer.me.ownId, id);
        EXPECT_EQ(CPPMyStd::getFileSize("3.dat") > 0, id != 0) << sent;
        CPPMyStd::deleteFile("3.dat");
    }
    EXPECT_EQ(above.shown, (std::vector<Above::Shown>(3, {Notice::ConnectError, 999, ""})));
}

TEST_F(UserDataTest, AnAccountThatCouldNotBeSavedIsKeptInMind)
{
    const std::string inTheWay = engine::files::writableFolder() + "3.dat";
    engine::files::makeFolder(inTheWay);
    setReply("/regist/regist.php", "1,77");
    user.registUserIDPass();
    waitForReplies();
    EXPECT_FALSE(user.checkRegistUserIDPass());
    EXPECT_EQ(above.shown, (std::vector<Above::Shown>{{Notice::ConnectError, 999, ""}}));

    // The player presses Retry, at first in vain.
    for (const bool hasRoom : {false, true}) {
        if (hasRoom) std::filesystem::remove(inTheWay);
        UserData later(user.master);
        EXPECT_FALSE(later.baseInit());
        later.registUserIDPass();
        EXPECT_EQ(later.checkRegistUserIDPass(), hasRoom);
        EXPECT_EQ(later.me.ownId, 77u);
    }
    EXPECT_EQ(asked().size(), 1u);
    EXPECT_EQ(CPPMyStd::readFile("3.dat"), std::string("\115\0\0\0", 4));
}

TEST_F(UserDataTest, AKnownDeviceKeepsItsAccount)
{
    const std::uint32_t id = 42;
    CPPMyStd::writeRecord("3.dat", id);
    EXPECT_FALSE(user.baseInit());  // the other file is lost: the id is still the player's
    user.registUserIDPass();
    EXPECT_TRUE(user.checkRegistUserIDPass());
    EXPECT_EQ(user.me.ownId, id);

    const std::string agent = "Velnor/" + ObjCMyStd::getPList() + "(Phone):42";
    CPPMyStd::writeFile("4.dat", agent);
    EXPECT_TRUE(user.baseInit());
    EXPECT_TRUE(told("/user_data/update.php").empty());
    EXPECT_EQ(user.me.userAgent, agent);

    // The application was updated since the last launch.
    CPPMyStd::writeFile("4.dat", "Velnor/4.2.9(Phone):42");
    EXPECT_TRUE(user.baseInit());
    waitForReplies();
    const auto requests = asked();
    ASSERT_EQ(requests.size(), 1u);
    EXPECT_EQ(requests[0].path, "/user_data/update.php");
    EXPECT_EQ(requests[0].body, std::string("own_id=42&os_type=2&column_no=14&param=") + kIgnore);
    EXPECT_FALSE(requests[0].headers.contains("User-Agent"));  // Java would know the new version

    // Without room for the new user agent the player can play all the same, and the next launch
    // tries again.
    CPPMyStd::writeFile("4.dat", "Velnor/4.2.9(Phone):42");
    const std::string inTheWay = engine::files::writableFolder() + "4.dat.new";
    engine::files::makeFolder(inTheWay);
    EXPECT_TRUE(user.baseInit());
    std::filesystem::remove(inTheWay);
    EXPECT_EQ(CPPMyStd::readFile("4.dat"), "Velnor/4.2.9(Phone):42");
}

// Links to a file of the system stand in: reading it ends before the size that it claims.
TEST_F(UserDataTest, SavedFilesThatCantBeReadNowArentTakenForMissing)
{
    for (const char* const name : {"3.dat", "6.dat"}) {
        std::filesystem::create_symlink("/sys/devices/system/cpu/online",
                                        engine::files::writableFolder() + name);
        ASSERT_GT(CPPMyStd::getFileSize(name), 0);
    }
    const DatFileUtil::StartupData startup = DatFileUtil::readStartupData();
    EXPECT_EQ(startup.firstLaunch + startup.opening, 0u);

    setReply("/regist/regist.php", "1,77");
    EXPECT_FALSE(user.baseInit());
    user.registUserIDPass();
    EXPECT_TRUE(told("/regist/regist.php").empty());
    EXPECT_FALSE(user.checkRegistUserIDPass());
    EXPECT_EQ(above.shown, (std::vector<Above::Shown>{{Notice::ConnectError, 999, ""}}));
}

// --- Loading

TEST_F(UserDataTest, LoadsOneTableAfterTheOther)
{
    setReply("/csv/master.php",
             "1,0\t0\t0\t0\t0\t0\t0\t0\t0\t0\t3:1_7:0\n1\t0\t0\t0\t0\t0\t0\t0\t0\t0\t9:9");
    setReply("/user_apppack/select.php", "1,1,2@2026-01-02 00:00:00");
    user.selectDataLoad({&user.gachaRelease, &user.land, &user.appPacks});
    waitForReplies();
    EXPECT_EQ(asked().size(), 1u);
    EXPECT_FALSE(user.checkSelectDataLoad());
    EXPECT_EQ(user.checkRequestData(24), 24);  // of 3 tables: the share of each times 3
    ASSERT_TRUE(stepUntil([this] { return user.checkSelectDataLoad(); }));
    EXPECT_EQ(user.gachaRelease.find(3), 1);
    EXPECT_EQ(user.appPacks.records().at(2), CPPMyStd::dateToUnixTime("2026-01-02 00:00:00"));

    user.selectDataLoad({});
    EXPECT_EQ(user.checkRequestData(24), 24);
    EXPECT_TRUE(told("/user_apppack/select.php").size() == 1);
}
