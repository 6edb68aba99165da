#include "Classes/MasterData/MasterData.h"

#include "tests/GameLibs/GameData/GameStage.h"

namespace {

class MasterDataTest : public GameStage
{
protected:
    bool areAreasIn()
    {
        return stepUntil([this] { return master.areas.checkSelect(); });
    }

    MasterData master;
};

}  // namespace

TEST_F(MasterDataTest, ATableKeepsWhatItHasUntilItsNewContentIsIn)
{
    EXPECT_FALSE(master.areas.isLoaded());
    EXPECT_TRUE(master.areas.checkSelect());  // no reply is awaited

    setReply("/csv/master.php", "1,5\t1\tfirst\n5\t2\tsecond\n7\t1\tthird\n");
    master.areas.select();
    EXPECT_FALSE(master.areas.checkSelect());
    EXPECT_EQ(master.areas.find(5).name, "");  // a lookup before the reply doesn't disturb the load
    ASSERT_TRUE(areAreasIn());
    EXPECT_EQ(asked()[0].body, "own_id=42&os_type=2&master_no=0");
    EXPECT_EQ(master.areas.find(5).name, "second");
    EXPECT_EQ(master.areas.find(999).clearKind, 0);
    EXPECT_EQ(master.areas.records().size(), 2u);

    // The server refuses, the player sees it and retries.
    setReply("/csv/master.php", "99,sorry");
    master.areas.select();
    waitForReplies();
    EXPECT_FALSE(master.areas.checkSelect());
    EXPECT_EQ(above.shown.size(), 1u);
    EXPECT_EQ(master.areas.find(7).name, "third");
    setReply("/csv/master.php", "1,9\t1\tninth");
    link.connectRetry();
    ASSERT_TRUE(areAreasIn());
    EXPECT_TRUE(master.areas.isLoaded());
    EXPECT_EQ(master.areas.records().size(), 1u);
}

TEST_F(MasterDataTest, TablesComeTogether)
{
    const std::string twoTables = "1,3\t0\tland\n-\n5\t1\tarea";
    setReply("/csv/master_broadcast.php", twoTables);
    setReply("/csv/csv_broadcast.php", "1,1\t0\t100\n2\t0\t250\n-\n1\t3\t20\n2\t50\t25");
    master.masterSelectLoadBroadcast({&master.continents, &master.areas, &master.dungeons});
    master.masterSelectLoadBroadcast({&master.experience, &master.extensions[1]});
    waitForReplies();
    EXPECT_FALSE(master.checkMasterSelectLoadBroadcast());  // the dungeons are missing
    const auto requests = asked();
    setReply("/csv/master_broadcast.php", twoTables + "\n-\n8\t5\tdungeon");
    link.connectRetry();
    ASSERT_TRUE(stepUntil([this] { return master.checkMasterSelectLoadBroadcast(); }));

    ASSERT_GE(requests.size(), 2u);
    EXPECT_EQ(requests[0].body, "own_id=42&os_type=2&master_no=3,0,4");
    EXPECT_EQ(requests[1].body, "own_id=42&os_type=2&csv_no=1,4");
    EXPECT_EQ(master.continents.find(3).name, "land");
    EXPECT_EQ(master.areas.find(5).name, "area");
    EXPECT_TRUE(master.dungeons.isLoaded());

    EXPECT_EQ(master.experience.at(0), 0);
    EXPECT_EQ(master.experience.at(2), 250);
    EXPECT_EQ(master.experience.at(3), 0);
    EXPECT_EQ(master.extension(ExtensionKind::MonsterBox).at(2).value, 25);
    EXPECT_EQ(master.extension(ExtensionKind::MonsterBox).at(2).price, 50);
}

TEST_F(MasterDataTest, TablesComeOneAfterTheOther)
{
    setReply("/csv/master.php", "1,5\t1\tsomething");
    master.masterSelectLoadStart({&master.areas, &master.dungeons}, true);
    waitForReplies();
    EXPECT_EQ(asked().size(), 1u);  // not before the first is in
    ASSERT_TRUE(stepUntil([this] { return master.isEndMasterSelectLoad(); }));
    EXPECT_EQ(asked()[0].body, "own_id=42&os_type=2&master_no=4&common_proc_ignore_flgs=1");
    EXPECT_TRUE(master.isEndMasterSelectLoad());

    master.masterSelectLoadStart(master.allTables());
    ASSERT_TRUE(stepUntil([this] { return master.isEndMasterSelectLoad(); }));
    std::string numbers;
    for (const Asked& request : asked()) {
        numbers += request.body.substr(request.body.rfind('=')) + ' ';
    }
    EXPECT_EQ(numbers, "=0 =1 =2 =7 =3 =4 =6 =8 =9 =10 =11 =12 =13 =14 =15 =16 ");
}

TEST_F(MasterDataTest, ReadsEveryColumnOfTheWorld)
{
    master.areas.take(
        "5\t2\tForest\tDark#nand deep\t13\t11:12:13\t1\t2\t3\t4\t5\t6\t1\t7\t8\t0:0:0_9:301:1\t60\t"
        "9\t-3\t1");
    const _AreaData& area = master.areas.find(5);
    EXPECT_EQ(area.dungeons, (std::vector<unsigned>{11, 12, 13}));
    EXPECT_TRUE(area.twoParties);
    ASSERT_EQ(area.openCost.size(), 1u);
    EXPECT_EQ(area.openCost[0].id, 301);
    EXPECT_EQ(area.openSeconds, 60);
    EXPECT_FALSE(area.extra);
    EXPECT_TRUE(area.detailRow);

    master.dungeons.take(
        "11\t5\t2\t1:3:4\tCave\tWet\t0\t8\t0\t101:2_102:1\t0_101:2\t0\t0\t0\t0\t0\t0\t0\t0\t12\t"
        "7:1:2_8:3\t21\t22\t23\t24\t1");
    const DungeonData& dungeon = master.dungeons.find(11);
    EXPECT_EQ(dungeon.actionPoints, 8);
    EXPECT_EQ(dungeon.nextDungeon, 12u);
    ASSERT_EQ(dungeon.bossSpecials.size(), 2u);
    EXPECT_EQ(dungeon.bossSpecials[0].monsterId, 7u);
    EXPECT_EQ(dungeon.bossSpecials[0].types, (std::vector<int>{1, 2}));
    EXPECT_TRUE(dungeon.twoParties);

    master.dungeons.take("12");  // the rest is missing
    EXPECT_EQ(master.dungeons.find(12).id, 12u);
    EXPECT_TRUE(master.dungeons.find(12).bossSpecials.empty());
}
