#include <fstream>

#include "tests/app/played/RealGame.h"

using TitlePlayed = RealGame;

TEST_F(TitlePlayed, ABrokenOffAdventureIsOfferedUntilThePlayerDeclines)
{
    std::filesystem::create_directory(phone);
    std::ofstream(phone / "11.dat") << std::string("\1\0\0\0", 4);
    std::ofstream(phone / "13.dat") << "9,0,1_0_9_100001:1_0&";
    std::ofstream(phone / "114514.dat") << "1";
    play("tap t_TouchStart.png\ntap はい\n30 move 0 0");
    EXPECT_TRUE(std::filesystem::exists(phone / "11.dat"));
    play("tap t_TouchStart.png\ntap いいえ\nwait footerBg.png");
    EXPECT_FALSE(std::filesystem::exists(phone / "11.dat"));
    play("tap t_TouchStart.png\nwait footerBg.png");
}
