#include "GameLibs/GameData/GameData.h"

#include <set>

#include "GameLibs/GameData/Places.h"
#include "engine/Clock.h"
#include "standin/server/Server.h"
#include "tests/GameLibs/GameData/GameStage.h"

static std::time_t phoneIsAhead = 0;  // seconds

// Takes the place of the system's clock, which a test can't set.
extern "C" std::time_t time(std::time_t* result) noexcept
{
    timespec now{};
    clock_gettime(CLOCK_REALTIME, &now);
    const std::time_t seconds = now.tv_sec + phoneIsAhead;
    if (result) *result = seconds;
    return seconds;
}

namespace {

class GameDataTest : public GameStage
{
protected:
    void TearDown() override
    {
        engine::gameClock().followRealTime();
        GameStage::TearDown();
    }

    GameData& data = GameData::getInstance();
};

}  // namespace

TEST_F(GameDataTest, FollowsTheServersTimeAtTheDevicesPace)
{
    engine::gameClock().replayFrom(1'000'000);
    setReply("/system/time.php", "1,3000000000");
    const auto ahead = [this] { return data.getSystemTime() - engine::gameClock().now(); };
    data.getServerTime();
    EXPECT_EQ(ahead(), 0);
    EXPECT_FALSE(data.knowsServerTime());
    steps(10);
    EXPECT_TRUE(data.checkServerTimeRequestData());
    EXPECT_TRUE(data.knowsServerTime());
    EXPECT_EQ(data.getSystemTime(), 3'000'000'000);
    steps(60);
    EXPECT_EQ(data.getSystemTime(), 3'000'000'002);

    setReply("/system/time.php", "", 500);
    data.getServerTime();
    steps(60);  // it is asked for twice
    EXPECT_TRUE(data.checkServerTimeRequestData());
    EXPECT_EQ(data.getSystemTime(), 3'000'000'004);
}

TEST_F(GameDataTest, ThePhonesClockDoesNotMoveTheServersTime)
{
    setReply("/system/time.php", "1,3000000000");
    data.getServerTime();
    ASSERT_TRUE(stepUntil([this] { return data.checkServerTimeRequestData(); }));
    phoneIsAhead = 3600;
    EXPECT_NEAR(data.getSystemTime(), 3'000'000'000, 5);
    phoneIsAhead = 0;
}

TEST_F(GameDataTest, TellsHowFarTheStartUpLoadIs)
{
    const standin::Server game;
    setServerHost(game.address());
    std::set<int> progress;
    data.httpConnect();
    ASSERT_TRUE(stepUntil([&] {
        progress.insert(data.checkRequestData(100));
        return progress.contains(100);
    }));
    EXPECT_EQ(progress, (std::set<int>{0, 15, 29, 43, 58, 72, 100}));
    EXPECT_EQ(data.checkRequestData(32), 32);
    EXPECT_FALSE(data.settings.inviteSentence.empty());
    EXPECT_FALSE(data.settings.stampBonus.empty());
    EXPECT_FALSE(data.notices.infoList().empty());
    EXPECT_FALSE(data.settlement.packs().empty());
}

TEST_F(GameDataTest, RecoveringIsFreeForAWhile)
{
    EXPECT_EQ(data.getStoneNum(StoneUse::Heal, 0), 1u);
    data.settings.actptRecover = {.periods = {{7, {}, 2}}, .index = 7};
    EXPECT_EQ(data.getStoneNum(StoneUse::Heal, 1), 0u);
    EXPECT_EQ(data.getStoneNum(StoneUse::Heal, 2), 1u);
    EXPECT_EQ(data.getStoneNum(StoneUse::Revival, 0), 1u);
}

TEST_F(GameDataTest, OnlyTheFirstWishForAnotherSceneCounts)
{
    data.requestScene(place::kHome);
    data.requestScene(place::kMonsterMenu);
    EXPECT_EQ(data.requested, place::kHome);

    // The lock-out waits until the change of scene has ended.
    data.lockOut();
    steps(5);
    EXPECT_EQ(data.requested, place::kHome);
    data.reopenRequests();
    steps(1);
    EXPECT_EQ(data.requested, place::kTitle);
    EXPECT_TRUE(data.otherDevice);

    data.comeBack();
    EXPECT_TRUE(data.checkServerTimeRequestData()) << "the server refuses it the time";
}
