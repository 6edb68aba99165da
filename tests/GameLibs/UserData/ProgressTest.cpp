#include "GameLibs/Core/CPPMyStd.h"
#include "tests/GameLibs/UserData/UserStage.h"

namespace {

class ProgressTest : public UserStage
{
protected:
    void make(int key, int product, int kind = 2)
    {
        _ItemData item;
        item.id = static_cast<unsigned>(product);
        item.titleProgress = key;
        item.kind = kind;
        user.titles.setTitleProgressFlg(item);
    }
    void checkRelease(const std::string& reply)
    {
        setReply("/user_monsters_quest/release_check.php", reply);
        user.monstersQuest.checkMonstersQuestReleaseData();
        ASSERT_TRUE(
            stepUntil([this] { return user.monstersQuest.checkCheckMonstersQuestReleaseData(); }));
    }

    const UserMonstersQuest& quests = user.monstersQuest;
};

constexpr const char* kProgress = "/user_title_progress_make_weapon/update.php";

}  // namespace

// --- Titles

TEST_F(ProgressTest, TitlesAreGrantedOnce)
{
    setReply("/user_title/select.php", "1,2,0,0@1001,0@7");
    load(user.titles);
    user.titles.addTitleData(1003);
    user.titles.addTitleData(1001);
    user.titles.addTitleData(1002, false);
    EXPECT_EQ(user.titles.records(), (std::set<unsigned>{7, 1001, 1002, 1003}));
    EXPECT_EQ(told("/user_title/insert.php"),
              std::vector<std::string>{"&param=1003&common_proc_ignore_flgs=1"});
}

TEST_F(ProgressTest, MadeWeaponsBringTitles)
{
    setReply("/user_title/select.php", "1,0,0");
    // Four weapons of the first class, ten of the second, and thirteen of the last.
    setReply("/user_title_progress_make_weapon/select.php",
             "1,3,0,0@1@1111,0@2@1111111111,0@6@1111111111111");
    load(user.titles);

    make(10001, 10003);     // already made
    make(10001, 10100);     // an id without a bit
    make(10001, 10005, 1);  // a material
    EXPECT_TRUE(told(kProgress).empty());
    EXPECT_TRUE(user.titles.records().empty());

    make(100001, 100014);
    EXPECT_EQ(told(kProgress),
              std::vector<std::string>{"&param0=6,11111111111111&common_proc_ignore_flgs=1"});
    EXPECT_EQ(user.titles.records(), (std::set<unsigned>{2111, 2112, 2113, 2201}));

    for (const int product : {10005, 10006, 10007, 10008, 10009}) {
        make(10001, product);
    }
    EXPECT_EQ(user.titles.records(),
              (std::set<unsigned>{2001, 2002, 2003, 2111, 2112, 2113, 2201}));
    make(10401, 10401);
    EXPECT_TRUE(user.titles.records().contains(2041));
    EXPECT_FALSE(user.titles.records().contains(2042));
    EXPECT_TRUE(user.titles.records().contains(2202));  // twenty without the last class
}

// --- Quests

TEST_F(ProgressTest, ReadsHowFarTheQuestsAre)
{
    setReply("/user_monsters_quest/select.php", "1,1@101@3@0_1@121@1@1,1@101@2@4@9_1@101@3@1@2");
    load(user.monstersQuest);
    EXPECT_EQ(quests.getUserMonstersQuestData(101).difficulty, 3u);
    EXPECT_TRUE(quests.getUserMonstersQuestData(121).allCleared);
    EXPECT_EQ(quests.stages(101).at(2).cleared, 4u);
    EXPECT_EQ(quests.stages(101).at(3).entries, 2u);

    setReply("/user_monsters_quest/select.php", "1,1@101@1@0");  // no stage has been played
    load(user.monstersQuest);
    EXPECT_EQ(quests.getUserMonstersQuestData(101).difficulty, 1u);

    setReply("/user_monsters_quest/select.php", "1,0,0");
    load(user.monstersQuest);
    EXPECT_EQ(quests.getUserMonstersQuestData(101).difficulty, 0u);
    EXPECT_TRUE(quests.stages(101).empty());
}

TEST_F(ProgressTest, NewQuestsAreRememberedUntilSeen)
{
    master.monstersQuests.take(
        "0\t5\t1\n0\t5\t2\n0\t7\t1\n"
        "0\t9\t1");
    master.monsters.take("5\t\t5\t0\t0\t0\t1003\n7\t\t7\t0\t0\t0\t2");
    setReply("/user_monsters_quest/select.php", "1,1@5@2@0,1@5@2@4@9");
    load(user.monstersQuest);

    checkRelease("1,5,0");
    EXPECT_EQ(quests.getUserMonstersQuestData(5).difficulty, 2u);  // as it was
    EXPECT_EQ(quests.stages(5).size(), 1u);
    EXPECT_EQ(CPPMyStd::readFile("25.dat"), "5#n");
    EXPECT_EQ(user.monstersQuest.takeReleaseNotifications(), std::set<unsigned>{5});
    user.monstersQuest.deleteNewReleaseData({5});
    EXPECT_EQ(CPPMyStd::getFileSize("25.dat"), -2);

    // The device knows quest 5 from an earlier launch. Of the new quests, 8 has no
    // stages, and 9 isn't open.
    CPPMyStd::writeFile("25.dat", "5#n");
    checkRelease("1,5@7@8,5:3@9:4");
    EXPECT_EQ(quests.getUserMonstersQuestData(5).difficulty, 3u);
    EXPECT_EQ(quests.getUserMonstersQuestData(7).difficulty, 1u);
    EXPECT_EQ(quests.stages(7).size(), 1u);
    EXPECT_EQ(quests.getUserMonstersQuestData(8).difficulty, 0u);
    EXPECT_EQ(quests.getUserMonstersQuestData(9).difficulty, 0u);
    EXPECT_EQ(CPPMyStd::readFile("25.dat"), "5#n7#n8#n9#n");
    EXPECT_EQ(user.monstersQuest.takeReleaseNotifications(), (std::set<unsigned>{7, 8, 9}));

    user.monstersQuest.deleteNewReleaseData({5, 7});
    EXPECT_EQ(CPPMyStd::readFile("25.dat"), "8#n9#n");
}
