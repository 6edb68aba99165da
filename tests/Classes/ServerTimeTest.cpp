#include <gtest/gtest.h>

#include <chrono>
#include <string>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/Classes/WholeGame.h"

namespace {

constexpr char kTime[] = "/system/time.php";
constexpr int kAhead = 3600;  // seconds by which the phone's clock is ahead of the server's

class ServerTimeTest : public testing::Test
{
protected:
    // In real time, so that the game runs on while a reply is on its way.
    ServerTimeTest() { game.useRealTime(); }

    void spoilTime(standin::Trouble trouble)
    {
        trouble.delay = std::chrono::milliseconds(100);
        game.server.spoil(kTime, trouble);
    }
    void tellTime() { spoilTime({.body = "1," + std::to_string(game.now() - kAhead)}); }
    // The stand-in server takes the time from the phone, so its date is corrected here.
    void startToRecover() { me().recoveredAt = game.now() - kAhead; }

    static _UserBaseData& me() { return UserData::getInstance().me; }

    WholeGame game;
};

}  // namespace

TEST_F(ServerTimeTest, NoActionPointRecoversWhileTheTimeIsOnItsWay)
{
    game.start();
    tellTime();
    game.start();
    startToRecover();
    const int points = me().actionPoints;
    for (const bool isLost : {false, true}) {
        isLost ? spoilTime({.status = 500}) : tellTime();
        const int asked = game.asked(kTime);
        game.leaveFor(0);
        game.waitUntil([&] { return game.asked(kTime) > asked; });
        game.step(30);
        game.settle();
        EXPECT_EQ(me().actionPoints, points) << isLost;
        EXPECT_NEAR(game.now() - GameData::getInstance().getSystemTime(), kAhead, 5);
    }
}

TEST_F(ServerTimeTest, NoActionPointRecoversBeforeTheServerHasToldTheTime)
{
    spoilTime({.status = 500});
    game.start();
    startToRecover();
    const int points = me().actionPoints;
    game.step(30);
    EXPECT_EQ(me().actionPoints, points);

    // A time that was lost is asked for again after a minute.
    tellTime();
    me().recoveredAt -= define("ACTPT_REC_TIME");
    game.waitUntil([&] { return me().actionPoints > points; }, 2000);
}
