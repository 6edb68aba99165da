#include "GameLibs/Core/Password.h"

#include <gtest/gtest.h>

TEST(PasswordTest, PasswordsAreFourToEightLettersAndDigits)
{
    for (const char* good : {"ab12", "ABCDefg8"})
        EXPECT_TRUE(isValidPassword(good)) << good;
    for (const char* bad : {"", "ab1", "abcdefgh9", "ab 12", "ab&12", "ab,12", "魔王"})
        EXPECT_FALSE(isValidPassword(bad)) << bad;
}
