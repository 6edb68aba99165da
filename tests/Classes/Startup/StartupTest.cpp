#include <gtest/gtest.h>

#include "tests/Classes/WholeGame.h"

using namespace std::chrono_literals;

TEST(StartupTest, HangingBannersKeepNobodyFromTheGame)
{
    for (const char* path : {"/contents_banner/get_data.php",
                             "/resource/contents_banner_download/image/harvest.png"}) {
        WholeGame game;
        game.useRealTime();
        game.server.spoil(path, {.delay = 1h});
        EXPECT_NO_THROW(game.start()) << path;
    }
}

TEST(StartupTest, HangingBannersKeepNobodyInMaintenance)
{
    for (const char* path :
         {"/mainte/get_data.php", "/resource/mainte_download/image/harvest.png"}) {
        WholeGame game;
        game.useRealTime();
        game.server.spoil("/define/debug.php", {.refusal = {"MAINTENANCE"}, .times = 1});
        game.server.spoil(path, {.delay = 1h});
        game.launch();
        game.tap("buttonGameTitle.png");
        EXPECT_NO_THROW(game.play("start")) << path;
    }
}
