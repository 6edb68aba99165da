#include "GameLibs/GameData/Infomation.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "standin/server/Server.h"
#include "tests/GameLibs/GameData/GameStage.h"

namespace {

class InfomationTest : public GameStage
{
protected:
    void load()
    {
        notices.createInfoData();
        ASSERT_TRUE(stepUntil([this] { return notices.checkInfoRequestData(); }));
    }

    Infomation notices;
};

}  // namespace

TEST_F(InfomationTest, ANewVersionIsUnreadAgain)
{
    setReply("/info/info.php",
             "1,2,12@2@0@1@2030:01:05__12:30:00@title@one@two,13@1@1@2@2030:01:06__00:00:00@other");
    load();
    ASSERT_EQ(notices.infoList().size(), 2u);
    const Infomation::InfoData& notice = notices.infoList()[0];
    EXPECT_EQ(notice, (Infomation::InfoData{.id = 12,
                                            .version = 2,
                                            .displayKind = 0,
                                            .date = "2030:01:05",
                                            .time = "12:30:00",
                                            .title = "title",
                                            .body = {"one", "two"}}));
    EXPECT_EQ(notice.published(), CPPMyStd::dateToUnixTime("2030-01-05 12:30:00"));
    EXPECT_FALSE(notice.wasOpened());

    notices.readInfo(0);
    notices.readInfo(0);
    notices.readInfo(7);
    EXPECT_EQ(CPPMyStd::readFile("info_read_12.dat"), std::string("\2\0\0\0", 4));

    setReply("/info/info.php", "1,1,12@3@@@@");
    load();
    EXPECT_TRUE(notices.infoList()[0].wasOpened());
    notices.readInfo(0);
    EXPECT_EQ(CPPMyStd::readFile("info_read_12.dat"), std::string("\3\0\0\0", 4));

    setReply("/info/info.php", "1,0");
    load();
    EXPECT_TRUE(notices.infoList().empty());
}

TEST_F(InfomationTest, KnowsTheNoticesOfTheGame)
{
    const standin::Server game;
    setServerHost(game.address());
    load();
    ASSERT_FALSE(notices.infoList().empty());
    for (const Infomation::InfoData& notice : notices.infoList()) {
        EXPECT_GT(notice.published(), 0) << notice.title;
        EXPECT_FALSE(notice.body.empty()) << notice.title;
    }
}
