#include <gtest/gtest.h>

#include <clocale>
#include <cstdlib>
#include <string>

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserAdventureData.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/Classes/WholeGame.h"

// Java takes the user's locale at any time, and a German or French one writes 1.5 as "1,5".

namespace {

constexpr unsigned kQuest = 261;

// Plays where decimals are read or written, and returns what the screens have shown.
std::string play()
{
    WholeGame game;
    game.record.set("quests", {0, kQuest}, standin::quest::kDifficulty, 4);
    game.record.set("quests", {0, kQuest}, standin::quest::kIsFinished, 1);
    game.world.set("master/15-quests", {0, 15}, 7, "2:1.5");  // steps of the ultimate skill
    game.start(place::kHome);
    EXPECT_EQ(game.said("should be a number"), 0) << "in the characters' animations";
    std::string shown;
    for (const Place place : {place::kEditParty, place::kSlot}) {
        game.goTo(place);
        shown += game.texts();
    }

    UserData& user = UserData::getInstance();
    user.adventure.adventureData.monstersQuestTribe = kQuest;
    user.monstersQuest.lastClearQuestId = kQuest;
    user.monstersQuest.lastClearStageIndex = 3;
    game.goTo(place::kMonstersQuestSelect);
    game.tap("閉じる");
    game.waitUntil([&game] { return game.reads("必殺技が"); });
    return shown + game.texts();
}

}  // namespace

TEST(LocaleTest, DecimalsArePointsWhateverTheUsersLocale)
{
    const std::string folder = testing::TempDir() + "locales" + std::to_string(getpid());
    const std::string make = "mkdir -p " + folder + " && localedef -i de_DE -f UTF-8 " + folder;
    ASSERT_EQ(std::system((make + "/de_DE").c_str()), 0);
    setenv("LOCPATH", folder.c_str(), 1);
    ASSERT_TRUE(std::setlocale(LC_ALL, "de_DE"));
    ASSERT_EQ(std::strtod("1,5", nullptr), 1.5);
    const std::string german = play();

    std::setlocale(LC_ALL, "C");
    unsetenv("LOCPATH");
    std::system(("rm -r " + folder).c_str());
    EXPECT_EQ(german, play());
}
