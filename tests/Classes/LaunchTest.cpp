#include "Classes/Launch.h"

#include <gtest/gtest.h>

#include "GameLibs/GameData/GameData.h"
#include "engine/Audio.h"
#include "engine/Director.h"
#include "engine/Display.h"
#include "engine/Files.h"
#include "tests/GameLibs/ForgetGame.h"
#include "tests/engine/TempFolder.h"

using namespace engine;

namespace {

class LaunchTest : public testing::Test
{
protected:
    void SetUp() override
    {
        display() = Display();
        files::setSearchPaths({});
        files::setWritableFolder(folder);
    }
    void TearDown() override
    {
        director().reset();
        audio().end();
        forgetGame();
    }

    const TempFolder folder;
};

}  // namespace

TEST_F(LaunchTest, FitsTheDesignToTheFrame)
{
    const struct
    {
        Size frame;
        Size design;
        float scale;
    } cases[] = {
        {{640, 960}, {320, 480}, 2},
        {{640, 1136}, {320, 568}, 2},
        {{480, 320}, {320, 480}, 1},
    };
    for (const auto& [frame, design, scale] : cases) {
        display() = Display();
        display().setFrameSize(frame);
        LaunchHooks().launched();
        EXPECT_EQ(display().windowSize(), design) << frame.height;
        EXPECT_EQ(display().contentScale(), scale) << frame.height;
    }
}

TEST_F(LaunchTest, OnlyTheFirstSurfaceLaunchesTheGame)
{
    const std::string speedUp = files::writableFolder() + "38.dat";
    files::write(speedUp, "1");
    LaunchHooks& game = surfaceCreated(640, 960);
    director().step();
    EXPECT_FALSE(files::size(speedUp));
    const Node* const scene = director().scene();
    ASSERT_TRUE(scene);

    EXPECT_EQ(&surfaceCreated(1280, 1920), &game);
    director().step();
    EXPECT_EQ(director().scene(), scene);
    EXPECT_EQ(display().frameSize(), (Size{640, 960}));

    game.toBackground();
    EXPECT_TRUE(director().isPaused());
    game.toForeground();
    EXPECT_FALSE(director().isPaused());
}

TEST_F(LaunchTest, TheAreasLoadTheirTablesAgainWhenThePlayerWasAway)
{
    GameData& data = GameData::getInstance();
    data.refreshFlags = 0;
    LaunchHooks().toForeground();
    EXPECT_TRUE(data.foregroundFrame);
    EXPECT_EQ(data.refreshFlags, GameData::kRefreshAll);
}
