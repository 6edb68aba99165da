#include <gtest/gtest.h>

#include "GameLibs/GameData/Places.h"
#include "tests/Classes/Adventure/AdventureGame.h"

namespace {

// Opens the talk as the result screens do.
void openDialog(AdventureGame& game)
{
    game.goTo(place::kHome);
    GameData::getInstance().requestScene(place::kAdventureDialog);
}

}  // namespace

TEST(AdventureDialogTest, TheDungeonsTalkComesFirstAndThenEachThatWaits)
{
    AdventureGame game;
    game.startAtEvent("収穫祭");
    UserAdventure& adventure = game.user().adventure;
    adventure.adventureData.selectDungeonId = 10011;
    adventure.adventureData.dialogueAfter = true;
    adventure.occurDialogs = {{DialogMaster::LevelUp, 2}, {DialogMaster::DungeonClear, 1}};
    openDialog(game);

    game.waitUntil([&] { return game.reads("北の畑は"); });
    game.tap("次へ");
    game.waitUntil([&] { return game.reads("レベル10"); });
    EXPECT_EQ(adventure.occurDialogs.size(), 2u);
    game.tap("skipButton.png");
    game.waitFor("つばさ竜の子");  // can be summoned from level 10 on
    game.tap("閉じる");
    game.waitUntil([&] { return adventure.occurDialogs.size() == 1 && !game.reads("レベル10"); });
    game.tap("skipButton.png");

    game.waitFor(place::kDungeonSelect);
    EXPECT_TRUE(adventure.occurDialogs.empty());
    EXPECT_FALSE(adventure.adventureData.dialogueAfter);
    EXPECT_FALSE(GameData::getInstance().isFooterHidden());
}

TEST(AdventureDialogTest, WithoutLinesOrANewMonsterItGoesOnAtOnce)
{
    AdventureGame game;
    game.world.set("master/5", {0, 0}, 10, "5:141");
    game.startAtArea("はじまりの大地", "霧の谷");
    UserAdventure& adventure = game.user().adventure;
    adventure.adventureData.areaFinalClearFlag = true;
    adventure.occurDialogs = {{DialogMaster::LevelUp, 99}, {DialogMaster::LevelUp, 2}};
    openDialog(game);
    game.waitUntil([&] { return game.reads("レベル10"); });
    game.tap("skipButton.png");
    game.waitFor(place::kAreaSelect);
}
