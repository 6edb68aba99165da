#include "GameLibs/Core/DefineData.h"

#include "tests/GameLibs/ServerStage.h"

namespace {

class DefineDataTest : public ServerStage
{
protected:
    bool isLoaded()
    {
        return stepUntil([this] { return defines.checkRequestData(); });
    }

    DefineData& defines = DefineData::getInstance();
};

}  // namespace

TEST_F(DefineDataTest, ThePlayersNumbersGoOverTheGeneralOnes)
{
    setReply("/define/index.php", "1,,SERVER_RETURN_CODE_SUCCESS@1,A@1,B@-2,NOTHING,,EMPTY@");
    setReply("/define/debug.php", "1,,B@3,C@4@5");
    defines.httpConnect();
    ASSERT_TRUE(isLoaded());
    EXPECT_EQ(define("B"), -2);
    defines.httpConnectDebug();
    ASSERT_TRUE(stepUntil([this] { return defines.checkDebugRequestData(); }));
    EXPECT_EQ(define("A"), 1);
    EXPECT_EQ(define("B"), 3);
    EXPECT_EQ(define("C"), 4);
    EXPECT_EQ(defines.find("EMPTY"), 0);
    EXPECT_EQ(define("NOTHING"), 0);
    EXPECT_FALSE(defines.find("NOTHING"));
    EXPECT_EQ(defineLimit("C"), 4);
    EXPECT_EQ(defineLimit("EMPTY"), 0);
    EXPECT_EQ(defineLimit("NOTHING"), std::numeric_limits<int>::max());

    above.situation.otherDevice = true;
    defines.httpConnectDebug();
    waitForReplies();
    const auto requests = asked();
    ASSERT_EQ(requests.size(), 3u);
    EXPECT_EQ(requests[0].body, "own_id=0&os_type=2");
    EXPECT_EQ(requests[1].body, "own_id=42&os_type=2");
    EXPECT_EQ(requests[2].body, "own_id=42&os_type=2&cid_skip=1");

    defines.httpConnect();
    EXPECT_FALSE(defines.checkRequestData());
    EXPECT_EQ(define("A"), 0);
}

TEST_F(DefineDataTest, TellsThePlayerOfATableThatCantBeUsed)
{
    for (const char* refusal : {"0,A@1", "3,closed,A@1", "<html>502</html>"}) {
        above = {};
        setReply("/define/index.php", refusal);
        defines.httpConnect();
        waitForReplies();
        EXPECT_FALSE(defines.checkRequestData());
        EXPECT_EQ(define("A"), 0);
        ASSERT_EQ(above.shown.size(), 1u);
        EXPECT_EQ(above.shown[0].notice, Notice::ConnectError);

        setReply("/define/index.php", "1,,A@1");
        defines.httpConnect();
        EXPECT_TRUE(isLoaded());
        EXPECT_EQ(define("A"), 1);
    }
}
