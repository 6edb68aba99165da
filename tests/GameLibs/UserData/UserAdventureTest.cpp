#include "GameLibs/UserData/UserAdventure.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/AreaRules.h"
#include "tests/GameLibs/UserData/UserStage.h"

namespace {

class UserAdventureTest : public UserStage
{
protected:
    UserAdventureTest()
        : UserStage(
              "USER_ADVENTURE_STATE_CLEAR@3,AREA_OPEN_TYPE_TIME_RELEASE@1,"
              "AREA_OPEN_TYPE_EACH_TIME@2,ITEM_EFFECT_TYPE_AREA_OPEN@5,USER_ITEM_NUM_MAX@99,"
              "USER_MAIL_DISTRIBUTION_TYPE_GAME_MONEY@4,USER_MAIL_DISTRIBUTION_TYPE_REAL_MONEY@6,"
              "USER_MAIL_DISTRIBUTION_TYPE_ITEM@9,USER_DATA_GAME_MONEY_MAX@9999,"
              "SERVER_RETURN_CODE_DATA_NONE@5")
    {
    }

    void SetUp() override
    {
        UserStage::SetUp();
        const std::string gap = "\t0\t0\t0\t0\t0";
        // Id, clear kind, last dungeon, dungeons; entries a day; way to open, price, seconds.
        master.areas.take("3\t1\t\t\t32\t31:32\t0\t0\t2\n7\t1\t\t\t0\t71\t0\t0\t0" + gap +
                          "\t1\t9:20:1\t3600\n8\t1\t\t\t0\t81\t0\t0\t0" + gap +
                          "\t2\t4:500:0_6:2:0_9:20:3\t0");
        master.dungeons.take("31\t3\n32\t3\n71\t7\n81\t8");
        master.items.take("20\t0\t0\t4");
    }

    UserAdventure& adventure = user.adventure;
};

}  // namespace

TEST_F(UserAdventureTest, LoadsHowFarThePlayerHasCome)
{
    setReply("/user_adventure/select.php", "1,2,0,0@32@3,0@71@1");
    setReply("/user_event_adventure/select.php", "5,nothing there,0,0@81@3");
    setReply("/user_event_ranking/select.php", "1,1,0,12@1800@5200");
    setReply("/user_event_series/select.php", "1,1,0,0@1001@1:1_2:0@1:4");
    setReply("/user_adventure_limit/select.php", "1,2,3:1@8:4");
    load(adventure);
    EXPECT_EQ(adventure.adventureData.dungeonStates,
              (std::map<unsigned, int>{{32, 3}, {71, 1}, {81, 3}}));
    EXPECT_EQ(adventure.adventureData.clearAreaIds, (std::set<unsigned>{3, 8}));
    EXPECT_EQ(adventure.dungeonState(999), 0);
    EXPECT_EQ(adventure.eventRankingPoints[12].held, 1800);
    EXPECT_EQ(adventure.eventRankingPoints[12].total, 5200);
    EXPECT_EQ(adventure.eventSeries.clears[1001], (EventSeries::Stages{{1, 1}, {2, 0}}));
    EXPECT_EQ(adventure.eventSeries.shown[1001], (EventSeries::Stages{{1, 4}}));
    EXPECT_EQ(adventure.adventureLimits, (std::map<unsigned, int>{{3, 1}, {8, 4}}));

    // A new player has nothing.
    setReply("/user_adventure/select.php", "1,0,0");
    setReply("/user_event_adventure/select.php", "5");
    for (const char* script : {"ranking", "series"}) {
        setReply(std::string("/user_event_") + script + "/select.php", "1,0");
    }
    setReply("/user_adventure_limit/select.php", "1,0,");
    load(adventure);
    EXPECT_TRUE(adventure.adventureData.dungeonStates.empty() &&
                adventure.adventureData.clearAreaIds.empty());
    EXPECT_TRUE(adventure.eventRankingPoints.empty() && adventure.adventureLimits.empty());
}

TEST_F(UserAdventureTest, ClearingAnAreaBringsItsTitleOnce)
{
    adventure.adventureData.areaListDepths[1] = 10;
    adventure.adventureData.dungeonListDepths = {{3, 20}, {7, 30}};
    adventure.setDungeonState(31, 3);
    EXPECT_FALSE(adventure.adventureData.areaFinalClearFlag);
    EXPECT_EQ(adventure.adventureData.dungeonListDepths[3], 0);
    EXPECT_EQ(adventure.adventureData.dungeonListDepths[7], 30);
    EXPECT_EQ(adventure.adventureData.areaListDepths[1], 10);

    adventure.setDungeonState(32, 3);
    EXPECT_TRUE(adventure.adventureData.areaFinalClearFlag);
    EXPECT_EQ(adventure.adventureData.areaListDepths[1], 0);
    EXPECT_TRUE(user.titles.records().contains(1001));
    adventure.setDungeonState(32, 3);
    adventure.setDungeonState(81, 3);
    EXPECT_EQ(told("/user_title/insert.php").size(), 1u);
}

TEST_F(UserAdventureTest, SomeAreasLetThePlayerInSoOften)
{
    for (const unsigned area : {3, 3, 7}) {
        EXPECT_TRUE(adventure.hasEntriesLeft(area));
        adventure.updateAdventureLimit(area);
    }
    EXPECT_FALSE(adventure.hasEntriesLeft(3));
    EXPECT_TRUE(adventure.hasEntriesLeft(7));
    EXPECT_EQ(told("/user_adventure_limit/update.php").size(), 2u);
}

TEST_F(UserAdventureTest, AnAreaOpensOnlyWhenEveryCostCanBePaid)
{
    constexpr int kGold = 4, kStones = 6, kUnchecked = 99;
    user.me.gold = 100;
    user.me.paidStones = 1;
    user.me.freeStones = 2;
    const std::pair<std::vector<Goods>, bool> cases[] = {{{{kGold, 100}, {kStones, 3}}, true},
                                                         {{{kGold, 101}, {kStones, 3}}, false},
                                                         {{{kGold, 100}, {kStones, 4}}, false},
                                                         {{{kUnchecked, 500, 500}}, true}};
    for (const auto& [costs, opens] : cases) {
        _AreaData area;
        area.openCost = costs;
        EXPECT_EQ(canPayOpenCost(user, area), opens) << costs.front().id << " " << costs.back().id;
    }
}

TEST_F(UserAdventureTest, AnAreaOpensForAWhile)
{
    const std::string path = "/user_adventure_result/use_open_item.php";
    const std::string hour =
        CPPMyStd::unixTimeToDate(GameData::getInstance().getSystemTime() + 3600);
    setReply(path, "1,0,0,1");
    setReply("/user_item/select.php", "1,1,0,0@20@4");
    setReply("/user_item_effect/select.php", "1,1,0,0@0@9:20:1@5@7@" + hour);
    adventure.consumeAreaOpenItem(7, 2);
    adventure.consumeAreaOpenItem(3, 1);
    EXPECT_TRUE(told(path).empty());

    adventure.consumeAreaOpenItem(7, 1);
    ASSERT_TRUE(stepUntil([this] { return adventure.checkConsumeAreaOpenItem(); }));
    EXPECT_EQ(user.items.getItemNum(20), 4);
    EXPECT_TRUE(user.items.effects.isActiveEffect(5, 7));
    const std::vector<std::string> asked = askedPaths();
    EXPECT_EQ(std::ranges::count(asked, path), 1);
    EXPECT_EQ(std::ranges::count(asked, "/user_data/select.php"), 0);

    adventure.consumeAreaOpenItem(7, 1);  // the area is still open
    EXPECT_TRUE(told(path).empty());
}

TEST_F(UserAdventureTest, AnAreaCostsSomethingEachTime)
{
    user.me.gold = 800;
    user.me.freeStones = 5;
    user.items.setItemData(20, 4);
    adventure.consumeAreaOpenItem(8, 2);
    EXPECT_EQ(user.me.gold, 300);
    EXPECT_EQ(user.me.freeStones, 3);
    EXPECT_EQ(user.items.getItemNum(20), 1);
    EXPECT_EQ(told("/user_adventure_result/use_open_item.php").size(), 1u);
}

TEST_F(UserAdventureTest, SomeLevelsQueueATalk)
{
    constexpr struct
    {
        int first;
        int last;
        const char* talks;
    } kCases[] = {{20, 23, "3:4 4:1 "}, {22, 23, ""}, {5, 10, "3:1 3:2 "}, {21, 21, "4:1 "}};
    for (const auto& [first, last, talks] : kCases) {
        adventure.occurDialogs.clear();
        adventure.checkLvUpDialog(first, last);
        std::string waiting;
        for (const _OccurDialogData& talk : adventure.occurDialogs) {
            waiting += std::to_string(talk.kind) + ":" + std::to_string(talk.id) + " ";
        }
        EXPECT_EQ(waiting, talks) << first << " to " << last;
    }
}

TEST_F(UserAdventureTest, TreasuresLieInTheStagesThatWerePlayed)
{
    adventure.adventureData.stageResults = {{.id = 1, .treasures = {{1, 2, 0, 500}, {2, 3, 41, 1}}},
                                            {.id = 2},
                                            {.id = 3, .treasures = {{1, 2, 0, 70}}}};
    EXPECT_EQ(adventure.getTreasureData(0).size(), 3u);
    EXPECT_EQ(adventure.getTreasureData(3).size(), 2u);
    EXPECT_EQ(adventure.getTreasureData(1).size(), 0u);
}

// --- A run that was broken off

namespace {

class RunTest : public UserAdventureTest
{
protected:
    void SetUp() override
    {
        UserAdventureTest::SetUp();
        setReply("/user_monster/select.php",
                 "1,2,0,0@11@301@45@120@0@0@0@0@0@0@0,0@12@302@1@7@@@@@@@");
        load(user.monsters);
        std::string rows;
        for (int i = 0; i < 40; ++i) {
            rows += i == 0 ? ",0@1@12" : i == 1 ? ",0@1@11" : i == 20 ? ",20,0@1@12" : ",0@1@0";
        }
        setReply("/user_party/select.php", "1,20,0,0" + rows);
        load(user.parties);
        user.me.gold = 700;
        user.me.actionPoints = 30;
    }

    // Resumes the run after a restart, with more gold and higher levels than at the entry.
    void resume()
    {
        user.me.gold = 900;
        setReply("/user_monster/select.php", "1,2,0,0@11@301@50@0,0@12@302@2@0@@@@@@@");
        load(user.monsters);
        adventure.adventureData = {};
        adventure.setEntryData(5, true);
    }

    const UserAdventureData& run = adventure.adventureData;
};

}  // namespace

TEST_F(RunTest, AResumedRunHasTheValuesOfItsEntry)
{
    adventure.setEntryData(12, true);
    EXPECT_EQ(CPPMyStd::getFileSize("28.dat"), 40);
    EXPECT_EQ(CPPMyStd::readFile("28.dat")->substr(0, 4), std::string("\xbc\2\0\0", 4));
    EXPECT_EQ(CPPMyStd::readFile("29.dat"), "12:1:7_11:45:120,12:1:7");

    CPPMyStd::writeFile("11.dat", "1234");  // the battle has begun
    resume();
    EXPECT_EQ(run.entrySnapshot.gold, 700);
    EXPECT_EQ(run.entrySnapshot.cost, 12);
    EXPECT_EQ(run.entryMonsters.at(11).level, 45);
    EXPECT_EQ(run.subEntryMonsters.at(12).exp, 7);
}

TEST_F(RunTest, AnEntryThatNeverBecameABattleIsForgotten)
{
    adventure.setEntryData(12, true);
    resume();
    EXPECT_EQ(run.entrySnapshot.gold, 900);
    EXPECT_EQ(run.entryMonsters.at(11).level, 50);
    EXPECT_EQ(CPPMyStd::readFile("29.dat"), "12:2:0_11:50:0,12:2:0");
}

TEST_F(RunTest, LostFilesAreReplacedByTheCurrentValues)
{
    adventure.setEntryData(12, false);
    CPPMyStd::writeFile("11.dat", "1234");
    CPPMyStd::writeFile("28.dat", "short");
    CPPMyStd::deleteFile("29.dat");
    resume();
    EXPECT_EQ(run.entrySnapshot.gold, 900);
    EXPECT_EQ(run.entryMonsters.at(11).level, 50);
    EXPECT_EQ(CPPMyStd::getFileSize("28.dat"), 40);
}

TEST_F(RunTest, TheEndLeavesNothingButTheParties)
{
    adventure.setEntryData(12, false);
    CPPMyStd::writeFile("11.dat", "1234");
    UserAdventure::allDeleteAdventure();
    EXPECT_EQ(CPPMyStd::getFileSize("11.dat"), -2);
    EXPECT_EQ(CPPMyStd::getFileSize("28.dat"), -2);
    EXPECT_GT(CPPMyStd::getFileSize("29.dat"), 0);
}
