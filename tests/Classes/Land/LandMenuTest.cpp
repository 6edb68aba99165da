#include <gtest/gtest.h>

#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "tests/Classes/Land/ListGame.h"

TEST(LandMenuTest, TheLessonPaysFiveStonesOnceAndLeadsToTheWorkshop)
{
    ListGame game;
    game.record.set("user_data", userData::kTutorialStep, 4);
    game.server.spoil("/tutorial/tutorial_main.php", {.body = "garbled", .times = 1});
    const long stones = game.record.stones();
    game.start(place::kLandMenu);
    game.step(70);
    game.shot("land-lesson");
    game.tap("skipButton.png");
    for (int page = 1; page < 5; ++page) {
        game.tap("次へ");
        game.step(5);
    }
    game.tap("閉じる");
    game.tap("もう一度");
    game.waitFor("×5");
    game.step(10);
    game.shot("land-lesson-gift");
    game.tap("次へ");
    game.waitFor(place::kMakeMain);
    EXPECT_EQ(game.record.stones(), stones + 5);
    EXPECT_EQ(game.user().me.paidStones + game.user().me.freeStones, stones + 5);

    // Until the tutorial is over, only the workshop and the wardrobe are open.
    game.start(place::kLandMenu);
    game.tap("iconMonster.png");
    game.tap("iconHaveItem.png");
    game.shot("land-menu-tutorial");
    EXPECT_EQ(game.place(), place::kLandMenu);
    game.tap("iconMake.png");
    game.waitFor(place::kMakeMain);
    EXPECT_EQ(game.record.stones(), stones + 5);
}

TEST(LandMenuTest, EvolutionIsOfferedOnlyWithRecipeZero)
{
    for (const bool isOffered : {false, true}) {
        ListGame game({.tall = true});
        game.world.change("master/13", [isOffered](standin::Table& recipes) {
            std::erase_if(recipes, [](const auto& recipe) { return recipe.at(0) == "0"; });
            if (isOffered) recipes.push_back({"0", "1", "1"});
        });
        game.start(place::kMonsterMenu);
        EXPECT_EQ(game.sees("iconEvolution.png"), isOffered ? 1 : 0);
        EXPECT_EQ(game.sees("iconMonsterBox.png"), 1);
    }
}

TEST(LandMenuTest, OwnedItemsAreListedByRarityInBothDirections)
{
    ListGame game;
    game.record.remove("weapons", {3, int{_ItemData::Guard}});
    game.start(place::kLandMenu);
    game.tap("iconHaveItem.png");
    game.tap("iconGuard.png");
    game.shot("have-item-none");
    EXPECT_EQ(game.sees("sortButtonAsc.png"), 0);
    game.back();

    game.tap("iconWeapon.png");
    EXPECT_GT(game.find("木の剣").y, game.find("手づくりの弓").y);
    game.tap("sortButtonAsc.png");
    EXPECT_EQ(game.sees("木の剣"), 0);
    game.tap("山わりの斧");
    EXPECT_EQ(game.place(), place::kHaveItemDetail);
    EXPECT_EQ(game.sees("1,075"), 1);  // the attack of this very piece
    for (const Place place : {place::kHaveItemList, place::kHaveItemType, place::kLandMenu}) {
        game.back();
        EXPECT_EQ(game.place(), place);
    }
}

TEST(LandMenuTest, EveryEntryLeadsBackToItsMenu)
{
    const struct
    {
        Place menu;
        const char* key;
        Place screen;
    } entries[] = {
        {place::kLandMenu, "Extension", place::kExtension},
        {place::kLandMenu, "Make", place::kMakeMain},
        {place::kLandMenu, "Monster", place::kMonsterMenu},
        {place::kMonsterMenu, "Compose", place::kCompose},
        {place::kMonsterMenu, "Evolution", place::kEvol},
        {place::kMonsterMenu, "StyleChange", place::kSelectStyle},
    };
    ListGame game;
    game.start();
    for (const auto& [menu, key, screen] : entries) {
        SCOPED_TRACE(key);
        if (game.place() != menu) game.goTo(menu);
        game.openFromMenu(key);
        game.waitFor(screen);
        if (screen == place::kCompose) game.tap("閉じる");  // the explanation
        game.step(30);
        game.back();
        game.waitFor(menu);
    }
}
