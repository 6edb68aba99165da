#include "tests/app/played/RealGame.h"

class StartupPlayed : public RealGame
{
};

TEST_F(StartupPlayed, AnAccountIsMadeOnTheFirstLaunchAlone)
{
    for (const int launches : {1, 2}) {
        play("wait trwLogo.png\nwait rewardFrame.png\nwait t_TouchStart.png");
        EXPECT_EQ(asked("/regist/regist.php"), 1);
        EXPECT_EQ(said("[measurement] first launch"), launches == 1);
        EXPECT_EQ(said("[advertising] player 10000001"), 1);
    }
}
