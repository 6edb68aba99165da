#include <fstream>

#include "tests/app/played/RealGame.h"

class TitlePlayed : public RealGame
{
};

TEST_F(TitlePlayed, ABrokenOffAdventureIsOfferedUntilThePlayerDeclines)
{
    std::filesystem::create_directory(phone);
    for (const char* file : {"11.dat", "114514.dat"}) {
        std::ofstream(phone / file) << "run";
    }
    play("tap t_TouchStart.png\ntap はい\n30 move 0 0");
    EXPECT_TRUE(std::filesystem::exists(phone / "11.dat"));
    play("tap t_TouchStart.png\ntap いいえ\nwait footerBg.png");
    EXPECT_FALSE(std::filesystem::exists(phone / "11.dat"));
    play("tap t_TouchStart.png\nwait footerBg.png");
}
