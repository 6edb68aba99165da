#include "GameLibs/GameData/GameData.h"

#include "GameLibs/Core/DefineData.h"
#include "engine/Clock.h"
#include "tests/GameLibs/ServerStage.h"

namespace {

class GameDataTest : public ServerStage
{
protected:
    void SetUp() override
    {
        ServerStage::SetUp();
        answer("/define/index.php", "1,,SERVER_RETURN_CODE_SUCCESS@1");
        DefineData::getInstance().httpConnect();
        ASSERT_TRUE(stepUntil([] { return DefineData::getInstance().checkRequestData(); }));
        above.situation.scene = 5;
    }
    void TearDown() override
    {
        engine::gameClock().followRealTime();
        GameData::delInstance();
        ServerStage::TearDown();
    }

    GameData& data = GameData::getInstance();
};

}  // namespace

TEST_F(GameDataTest, FollowsTheServersTimeAtTheDevicesPace)
{
    engine::gameClock().replayFrom(1'000'000);
    answer("/system/time.php", "1,3000000000");
    const auto ahead = [this] { return data.getSystemTime() - engine::gameClock().now(); };
    data.getServerTime();
    EXPECT_EQ(ahead(), 0);
    steps(10);
    EXPECT_TRUE(data.checkServerTimeRequestData());
    EXPECT_EQ(data.getSystemTime(), 3'000'000'000);
    steps(60);
    EXPECT_EQ(data.getSystemTime(), 3'000'000'002);

    answer("/system/time.php", "", 500);
    data.getServerTime();
    steps(10);
    EXPECT_TRUE(data.checkServerTimeRequestData());
    EXPECT_EQ(ahead(), 0);
}

TEST_F(GameDataTest, TellsHowFarTheStartUpLoadIs)
{
    data.httpConnect();
    EXPECT_EQ(data.checkRequestData(100), 0);
    waitForAnswers();
    EXPECT_EQ(data.checkRequestData(100), 15);
    EXPECT_EQ(data.checkRequestData(100), 29);
    ASSERT_TRUE(stepUntil([this] { return data.checkRequestData(100) == 100; }));
    EXPECT_EQ(data.checkRequestData(32), 32);
}

TEST_F(GameDataTest, OnlyTheFirstWishForAnotherSceneCounts)
{
    data.requestScene({7, 0});
    data.requestScene({3, 1});
    EXPECT_EQ(data.requested, (GameData::Place{7, 0}));

    // The way out waits until the change of scene has ended.
    data.lockOut();
    steps(5);
    EXPECT_EQ(data.requested, (GameData::Place{7, 0}));
    data.requestsOpen = true;
    steps(1);
    EXPECT_EQ(data.requested, GameData::kTitle);
    EXPECT_TRUE(data.otherDevice);
}
