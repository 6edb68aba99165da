#include "GameLibs/UserData/Rules/AdventureRules.h"

#include "Classes/MasterData/MasterData.h"
#include "tests/GameLibs/GameData/GameStage.h"

namespace {

using Ids = std::vector<unsigned>;

// Three continents: the first is cleared with its last but one area, the others with their last.
class AdventureRulesTest : public GameStage
{
protected:
    AdventureRulesTest() : GameStage("USER_ADVENTURE_STATE_NEW@1,USER_ADVENTURE_STATE_CLEAR@3") {}

    void SetUp() override
    {
        GameStage::SetUp();
        master.continents.take(
            "1\t0\t\t\t4\t4\t3:4:9\n"
            "2\t0\t\t\t6\t0\t5:6\n"
            "3\t0\t\t\t0\t0\t7");
        // Id, clear kind, its last dungeon if it leads on, dungeons.
        master.areas.take(
            "3\t1\t\t\t33\t31:32:33\n"
            "4\t2\t\t\t42\t41:42\n"
            "5\t1\t\t\t51\t51\n"
            "6\t1\t\t\t0\t61:62\n"
            "7\t3\t\t\t0\t71\n"
            "9\t1\t\t\t0\t91\n"
            "100001\t1\t\t\t0\t95");
        std::string dungeons;
        for (const auto& [id, area] : master.areas.records()) {
            for (const unsigned dungeon : area.dungeons) {
                dungeons += std::to_string(dungeon) + "\t" + std::to_string(id) + "\n";
            }
        }
        master.dungeons.take(dungeons);
    }

    bool clear(unsigned dungeon)
    {
        progress.dungeonStates[dungeon] = 3;
        return checkClearArea(progress, master, dungeon);
    }

    MasterData master;
    UserAdventureData progress;
};

}  // namespace

TEST_F(AdventureRulesTest, DungeonsClearAreasAndContinents)
{
    constexpr struct
    {
        unsigned dungeon;
        bool clearsArea;
        std::size_t continents;
    } kClears[] = {
        {31, false, 0}, {33, true, 0},   {33, false, 0},  // kind 1: only the last dungeon counts
        {42, false, 1}, {42, false, 1},  {41, true, 1},   // kind 2: every dungeon counts once
        {62, true, 2},  {61, false, 2},                   // a continent without a clearing area
        {71, false, 3}, {999, false, 3},  // an unknown clear kind; an unknown dungeon
    };
    for (const auto& [dungeon, clearsArea, continents] : kClears) {
        EXPECT_EQ(clear(dungeon), clearsArea) << dungeon;
        EXPECT_EQ(progress.clearContinentIds.size(), continents) << dungeon;
    }
    EXPECT_EQ(progress.clearAreaIds, (std::set<unsigned>{3, 4, 6}));
}

TEST_F(AdventureRulesTest, TheNextContinentOpensWithItsFirstDungeon)
{
    EXPECT_EQ(openContinents(progress, master), Ids{1});
    clear(42);
    EXPECT_EQ(openContinents(progress, master), Ids{1});
    progress.dungeonStates[51] = 1;
    EXPECT_EQ(openContinents(progress, master), (Ids{1, 2}));
    master.continents.take("1\t0\t\t\t4\t4\t3:4:9");  // the next one is still to come
    EXPECT_EQ(openContinents(progress, master), Ids{1});
}

TEST_F(AdventureRulesTest, AreasOpenOneAfterTheOther)
{
    const struct
    {
        std::set<unsigned> cleared;
        unsigned continent;
        Ids open;
    } kCases[] = {
        {{}, 1, {3}},
        {{3}, 1, {3, 4}},
        {{3, 4}, 1, {3, 4}},          // area 5 lies on the next continent
        {{3, 4}, 2, {5}},             // after the last area of the previous continent
        {{3, 4, 5}, 2, {5, 6}},       //
        {{3, 4, 5, 6}, 2, {5, 6}},    //
        {{3, 9, 100001}, 1, {3, 9}},  // nothing comes after 9
        {{3, 4, 5, 6, 7}, 3, {7}},    //
        {{3}, 8, {}},                 // no continent
    };
    for (const auto& [cleared, continent, open] : kCases) {
        progress.clearAreaIds = cleared;
        EXPECT_EQ(openAreas(progress, master, continent), open)
            << continent << " with " << cleared.size();
    }
}
