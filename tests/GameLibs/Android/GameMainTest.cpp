#include "GameLibs/Android/GameMain.h"

#include "GameLibs/Frame/Header.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Files.h"
#include "tests/GameLibs/Android/Areas.h"
#include "tests/GameLibs/ForgetGame.h"
#include "tests/GameLibs/ServerStage.h"

using namespace engine;

namespace {

class GameMainTest : public ServerStage
{
protected:
    void SetUp() override
    {
        ServerStage::SetUp();
        loadDefines("LOGIN_STAMP_MOVIE_OFF@9");
        areas = {};
    }

    // From the title to the first scene, with the player's data as the start-up load would have
    // left it.
    void start(bool withOpening, int tutorial, int stamp)
    {
        director().replace(make<Layer>());
        steps(1);
        director().replace(make<GameMain>(withOpening));
        steps(1);
        EXPECT_TRUE(GameData::getInstance().loading);
        UserData::getInstance().tutorial.tutorialNum = tutorial;
        UserData::getInstance().me.loginStamp = stamp;
        areas.loaded();
        steps(1);
    }
};

}  // namespace

TEST_F(GameMainTest, BeginsWhereThePlayerIsNeeded)
{
    const struct
    {
        bool adventure, withOpening;
        int tutorial, stamp;
        Place first;
    } cases[] = {
        {true, true, 0, 1, place::kBattle},      {false, true, 0, 1, place::kOpening},
        {false, false, 0, 1, place::kInputName}, {false, false, 7, 8, place::kStamp},
        {false, false, 7, 9, place::kHome},      {false, false, 6, 8, place::kHome},
    };
    for (const auto& c : cases) {
        files::write(folder + "11.dat", c.adventure ? "dung" : "");
        start(c.withOpening, c.tutorial, c.stamp);
        const GameData& game = GameData::getInstance();
        EXPECT_EQ(game.requested, c.first) << c.first.scene;
        EXPECT_FALSE(game.loading);
    }
}

TEST_F(GameMainTest, ANewGameKnowsNothingOfTheOldOne)
{
    start(false, 7, 0);
    UserData::getInstance().me.gold = 5;
    GameData::getInstance().otherDevice = true;
    director().replace(make<Layer>());
    steps(1);
    EXPECT_EQ(UserData::getInstance().me.gold, 0);
    EXPECT_FALSE(GameData::getInstance().otherDevice);
    forgetGame();
}

TEST_F(GameMainTest, HeaderAndFooterComeAndGo)
{
    start(false, 7, 0);
    GameData& game = GameData::getInstance();
    Header& header = Header::getInstance();
    {
        const auto screen = make<Node>();
        game.hideHeader(screen.get());
        steps(1);
        EXPECT_FALSE(header.isRunning());
    }
    steps(1);
    EXPECT_TRUE(header.isRunning());
    EXPECT_EQ(&Header::getInstance(), &header);
}
