#include "standin/Paths.h"
#include "tests/standin/SmallWorld.h"

using QuestEndTest = SmallWorld;

// The veteran stands before the last stage of quest 261, whose last difficulty is 3.
TEST_F(QuestEndTest, AFinishedQuestStandsAboveItsLastDifficultyAndMailsItsReward)
{
    namespace fs = std::filesystem;
    fs::copy(paths::kServerData, folder / "data", fs::copy_options::recursive);
    fs::copy(folder / "data/players/veteran.txt", folder / "data/players/new.txt",
             fs::copy_options::overwrite_existing);

    const standin::Row run = standin::cut(
        ask("/user_adventure_result/entry.php", "&param=20023&monsters_quest_flg=1&tribe_id=261"),
        ',');
    ASSERT_GE(run.size(), 7u);
    std::string code = run[1] + "," + run[2];
    for (std::size_t stage = 5; stage + 1 < run.size(); ++stage) {
        code += "," + run[stage];
    }
    ask("/user_adventure_result/use_actpt.php");
    ask("/user_adventure_result/clear.php", "&code=" + code);

    EXPECT_EQ(ask("/user_monsters_quest/release_check.php").find("261"), std::string::npos);
    EXPECT_NE(ask("/user_monsters_quest/select.php").find("1@261@4@1"), std::string::npos);
    EXPECT_NE(ask("/user_mail/select.php").find("魔物クエスト達成"), std::string::npos);
}
