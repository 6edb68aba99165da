// Random fingers on the rules alone, with the lineups of the stand-in's world.

#include <gtest/gtest.h>

#include "Classes/Battle/RunLineup.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/UserData/Rules/TouchActions.h"
#include "tests/Classes/Battle/PlayedRun.h"
#include "tests/Classes/Battle/Rules/Arena.h"

namespace {

// Three of the dungeon's ordinary enemies on each stage, and its boss on the last.
battle::Lineup lineupOf(PlayedRun& game, const DungeonData& dungeon)
{
    UserData& user = UserData::getInstance();
    PlayedRun::choose(dungeon.id, dungeon.twoParties);
    setTouchAction(user, GameData::getInstance().settings,
                   [](int lowest, int highest) { return CPPMyStd::randInt(lowest, highest); });

    const auto planned = [&](std::size_t column) {
        return game.world.text("stages", {0, dungeon.id}, column);
    };
    const std::string ordinary = planned(1);
    const Row enemies(ordinary, ":");
    std::vector<StageResultData>& stages = user.adventure.adventureData.stageResults;
    stages.assign(game.world.number("master/4", {0, dungeon.id}, standin::dungeon::kStages), {});
    std::size_t next = 0;
    for (StageResultData& stage : stages) {
        while (stage.enemies.size() < 3)
            stage.enemies.push_back(enemies.id(next++ % enemies.size()));
    }
    stages.back().enemies.assign(std::stoul(planned(3)), std::stoul(planned(2)));
    return createLineup(user, GameData::getInstance());
}

// VELNOR_RUNS says how often each dungeon is played.
TEST(EveryDungeonTest, EachRunEndsWithinBounds)
{
    const char* const wanted = std::getenv("VELNOR_RUNS");
    PlayedRun game;
    game.start(place::kContinentSelect);  // loads the enemies' actions too
    int runs = 0;
    for (const auto& [id, dungeon] : MasterData::getInstance().dungeons.records()) {
        for (int again = 0; again < (wanted ? std::atoi(wanted) : 2); ++again) {
            const auto result = battle::RandomFingers(lineupOf(game, dungeon), runs++).play(0);
            ASSERT_EQ(result.fault, "") << "dungeon " << id << ", seed " << runs - 1;
        }
    }
    RecordProperty("runs", runs);
}

TEST(EveryDungeonTest, TheVeteranCanWinAndCanLoseTheHardest)
{
    constexpr unsigned kHardest = 10134;
    constexpr int kRuns = 40;
    PlayedRun game;
    game.start(place::kContinentSelect);  // loads the enemies' actions too
    const battle::Lineup lineup = lineupOf(game, MasterData::getInstance().dungeons.find(kHardest));
    int cleared = 0;
    for (int seed = 0; seed < kRuns; ++seed) {
        cleared += battle::RandomFingers(lineup, seed).play(0).cleared;
    }
    EXPECT_GT(cleared, 0);
    EXPECT_LT(cleared, kRuns);
}

}  // namespace
