#include "tests/app/played/RealGame.h"

using LoadingPlayed = RealGame;

TEST_F(LoadingPlayed, IntroducesCharactersMeanwhile)
{
    play("tap t_TouchStart.png\nwait 魔王\n60 tap 160 100\nwait 執事グリム\nwait loading.png");
    EXPECT_TRUE(sees("connectFernandes.png"));
    EXPECT_FALSE(sees("statusBannerOn.png"));
}

TEST_F(LoadingPlayed, OffersARetryAfterEachRefusalAndGoesOnAfterCutLines)
{
    const char* const paths[] = {"/csv/master_broadcast.php", "/user_chara/select.php",
                                 "/setting/setting_broadcast.php", "/event_adventure/list.php"};
    std::string taps = "tap t_TouchStart.png\n";
    for (const char* const path : paths) {
        server.spoil(path, {.refusal = {"APPPACK_ERROR"}, .times = 1});
        taps += "tap もう一度\n30 move 0 0\n";  // until that popup has gone
    }
    server.spoil("/resource/download/monsters.zip", {.cut = true, .times = 1});
    play(taps + "wait footerBg.png");
}

TEST_F(LoadingPlayed, OffersARetryForAMissingFileAndForAWorkshopWithoutSlots)
{
    server.spoil("/resource/download/monsters.zip", {.status = 404, .times = 3});
    server.spoil("/user_make/select.php", {.body = "1,0,0", .times = 1});
    play("tap t_TouchStart.png\ntap もう一度\n30 move 0 0\ntap もう一度\nwait footerBg.png");
    EXPECT_EQ(asked("/resource/download/monsters.zip"), 4);
    EXPECT_EQ(asked("/user_make/select.php"), 2);
}
