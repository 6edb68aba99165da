#include "GameLibs/UserData/UserData.h"

#include "tests/GameLibs/DefinedStage.h"

namespace {

class UserDataTest : public DefinedStage
{
protected:
    MasterData master;
    UserData user{master};
};

}  // namespace

TEST_F(UserDataTest, ATableIsAskedForAndRead)
{
    answer("/user_monster/select.php",
           "1,2,0,0@11@301@45@120@3@7@21@22@0@905@1,0@12@302@1@0@0@0@0@0@0@0@0,beyond the count");
    user.monsters.select();
    ASSERT_TRUE(stepUntil([this] { return user.monsters.checkSelect(); }));

    EXPECT_EQ(user.monsters.records().size(), 2u);
    const _UserMonsterData& monster = user.monsters.find(11);
    EXPECT_EQ(monster.monsterId, 301u);
    EXPECT_EQ(monster.level, 45);
    EXPECT_EQ(monster.guardId, 22u);
    EXPECT_EQ(monster.styleId, 905u);
    EXPECT_TRUE(monster.favorite);
    EXPECT_EQ(user.monsters.find(999).monsterId, 0u);
    EXPECT_EQ(user.monsters.records().size(), 2u);
}
