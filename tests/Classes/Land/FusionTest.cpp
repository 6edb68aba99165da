#include <gtest/gtest.h>

#include "Classes/Land/FusionRules.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "tests/Classes/Land/RaisingGame.h"

TEST(FusionTest, CostCapAndEvolutionFollowBaseAndMaterials)
{
    WholeGame game;
    game.start(place::kCompose);
    const struct
    {
        unsigned base;
        int plus;
        std::vector<int> materials;
        int cost;
        int plusMax;
        bool evolves;
        bool isAllowed;
    } fusions[] = {
        {101, 0, std::vector(10, 0), 1000, 10, true, true},
        {101, 3, {2, 2}, 900, 10, false, true},  // one below the cap
        {102, 5, {}, 0, 20, false, false},
        {284, 44, {5, 9}, 120'000, 49, false, true},  // no next form
        {107, 97, {50, 50}, 0, 99, false, true},      // a legend
        {107, 98, {0, 0}, 0, 99, false, false},
        {0, 0, {0}, 0, 0, false, false},
    };
    for (const auto& fusion : fusions) {
        std::vector<_UserMonsterData> materials;
        for (const int plus : fusion.materials) {
            materials.push_back({.monsterId = 101, .plus = plus});
        }
        const FusionOutlook outlook =
            foreseeFusion(MasterData::getInstance().monsters,
                          {.monsterId = fusion.base, .plus = fusion.plus}, materials);
        EXPECT_EQ(std::tie(outlook.cost, outlook.plusMax, outlook.evolves, outlook.isAllowed),
                  std::tie(fusion.cost, fusion.plusMax, fusion.evolves, fusion.isAllowed))
            << fusion.base << " +" << fusion.plus;
    }
}

TEST(FusionTest, AnEvolvingFusionIsBookedOnceAndItsUltraRareBaseTakesNoMore)
{
    RaisingGame game;
    game.start(place::kCompose);
    game.look("fusion-explanation");
    game.chooseFusion(5, 11);
    game.look("fusion-ready");
    game.server.spoil("/user_monster/compose.php",
                      {.refusal = {"PARAM_ERROR", {"busy"}}, .times = 1});
    game.tap("進化合成する");
    game.tap(generalText("Retry"));
    game.tap("skipButton.png");
    game.look("fusion-evolved");
    EXPECT_TRUE(game.sees("buttonRareFeed.png"));
    EXPECT_FALSE(game.sees("monsterNum.png"));
    EXPECT_EQ(game.record.gold(), 1'250'000 - 110'000);
    EXPECT_EQ(game.user().monsters.find(5).monsterId, 105u);
    game.expectServersBooks();
    game.tap("閉じる");
    game.step(40);
    game.look("fusion-after");
    EXPECT_TRUE(game.sees("59/210"));
    EXPECT_FALSE(GameData::getInstance().isFooterLocked());

    // Back from the materials the base is dropped, and nothing can be fused.
    game.tap("characterIconEmpty.png");
    game.waitFor(place::kSelectCompose);
    game.user().land.materials = {42};
    game.back();
    game.waitFor(place::kCompose);
    game.tap(game.find("合成する", 1));
    game.settle();
    EXPECT_EQ(game.asked("/user_monster/compose.php"), 2);
    game.expectSameAfterRestart();
}

TEST(FusionTest, ABaseThatReachesItsCapIsRefusedFromThenOn)
{
    RaisingGame game({.tall = true});
    game.record.set("user_data", userData::kMissions, "100000000");
    game.start(place::kCompose);
    game.chooseFusion(7, 13);
    game.look("fusion-ready-tall");
    game.tap(game.find("合成する", 1));
    game.waitFor("skipButton.png");
    for (const char* moment : {"rise", "souls", "gather", "light"}) {
        game.step(75);
        game.shot(std::string("fusion-tall-") + moment);
    }
    game.tap("次へ");  // the mission board
    game.tap("閉じる");
    game.waitFor("49 / 49");
    game.look("fusion-result-tall");
    EXPECT_FALSE(game.sees("buttonRareFeed.png"));
    game.tap("閉じる");
    game.waitFor(place::kSelectBase);
    game.step(20);
    game.tapMonster(7);
    game.look("fusion-refused-tall");
    EXPECT_TRUE(game.reads("これ以上合成できません"));
    game.expectSameAfterRestart();
}

TEST(FusionTest, TooLittleGoldBlocksTheButtonAndADueStampFollowsTheResult)
{
    RaisingGame game;
    game.record.set("user_data", userData::kGold, 199);
    game.start(place::kCompose);
    game.chooseFusion(44, 42);
    game.tap(game.find("合成する", 1));
    game.settle();
    EXPECT_EQ(game.asked("/user_monster/compose.php"), 0);

    game.record.set("user_data", userData::kGold, 200);
    game.start(place::kCompose);
    game.chooseFusion(44, 42);
    game.record.set("user_data", userData::kStampKind, 1);
    game.tap(game.find("合成する", 1));
    game.tap("skipButton.png");
    game.tap("閉じる");
    game.waitFor(place::kStamp);
    EXPECT_EQ(game.user().me.gold, 0);
    game.expectServersBooks();
}

// The materials are gone, so the server refuses to repeat it.
TEST(FusionTest, AFusionWhoseReplyIsLostIsShownAsDone)
{
    RaisingGame game;
    game.start(place::kCompose);
    game.chooseFusion(5, 11);
    game.server.spoil("/user_monster/compose.php", {.cut = true, .times = 1});
    game.tap("進化合成する");
    game.tap(generalText("Retry"));
    game.waitFor(place::kSelectBase);
    EXPECT_EQ(game.user().monsters.find(5).monsterId, 105u);
    EXPECT_EQ(game.record.gold(), 1'250'000 - 110'000);
    game.expectServersBooks();
}

TEST(FusionTest, TheMaterialsKeepTheirPlaceForTheSameBase)
{
    RaisingGame game;
    game.start(place::kCompose);
    game.chooseFusion(45, 52);
    const auto depth = [&] {
        game.tap("characterIconEmpty.png");
        game.waitFor(place::kSelectCompose);
        return game.list().offset() - game.list().minOffset();
    };
    EXPECT_EQ(depth(), 2 * RowList::kRowHeight);
    game.back();
    game.waitFor(place::kCompose);
    EXPECT_EQ(depth(), 2 * RowList::kRowHeight);
    game.tapMonster(45);
    EXPECT_EQ(game.user().land.materials, std::vector<unsigned>{52}) << "the base is no material";
    game.tap("OK");
    game.waitFor(place::kCompose);
    game.tap(game.find("composeFrame1.png"));
    game.choose(place::kSelectBase, 5);
    game.waitFor(place::kCompose);
    EXPECT_EQ(depth(), 0);
}

// The materials' button and the fusion's, which asks nothing, overlap.
TEST(FusionTest, ADoubleTapOnTheMaterialsButtonFusesNothing)
{
    RaisingGame game;
    game.start(place::kCompose);
    game.chooseFusion(5, 11);
    game.tap("characterIconEmpty.png");
    game.waitFor(place::kSelectCompose);
    game.step(10);
    const engine::Vec ok = game.find("OK");
    game.doubleTap(ok);
    EXPECT_EQ(game.place(), place::kCompose);
    EXPECT_EQ(game.asked("/user_monster/compose.php"), 0);
}

TEST(FusionTest, TheFirstVisitHasALesson)
{
    RaisingGame game;
    game.record.set("user_data", userData::kSeenLessons, "1");
    game.start(place::kCompose);
    game.tap("skipButton.png");
    game.closePages();
    game.waitUntil([&] { return game.reads("同じレア度"); });
    EXPECT_EQ(game.record.text("user_data", userData::kSeenLessons), "11");
    game.start(place::kCompose);
    EXPECT_FALSE(game.sees("skipButton.png"));
}

TEST(EvolutionTest, ARecipeOfSeveralTakesItsItemsAndGold)
{
    RaisingGame game;
    game.start(place::kEvol);
    game.look("evol-empty");
    game.tap("composeFrame1.png");
    game.choose(place::kSelectEvol, 19);
    game.waitFor(place::kEvolBranch);
    game.look("evol-branch");
    const float rowY = game.find("evolButton.png", 1).y;
    game.tap(engine::Vec{200, rowY});
    EXPECT_EQ(game.place(), place::kEvolBranch);
    game.tap(engine::Vec{315, rowY});  // the button's zone reaches to the window's edge
    game.waitFor(place::kEvol);
    game.look("evol-ready");
    game.back();
    game.waitFor(place::kEvolBranch);
    game.tap(game.find("evolButton.png", 1));
    game.waitFor(place::kEvol);

    game.tap(game.find("evolFrame.png", 1));
    game.waitFor(place::kMonsterDetail);
    EXPECT_EQ(game.user().land.preview, 109u);
    game.back();
    game.waitFor(place::kEvol);

    // The tap on the result must not open the details during the request.
    game.tap(game.find("evolFrame.png", 1));
    game.tap(game.find("進化", 1));
    game.waitFor("skipButton.png");
    game.step(100);
    game.shot("evol-ring");
    game.step(290);
    game.shot("evol-name");
    game.waitFor("閉じる");
    game.look("evol-result");
    game.tap("閉じる");
    game.waitFor(place::kSelectEvol);
    EXPECT_EQ(game.user().monsters.find(19).monsterId, 109u);
    EXPECT_EQ(game.record.gold(), 1'250'000 - 30'000);
    EXPECT_EQ(game.user().items.getItemNum(1103), 7 - 3);
    EXPECT_EQ(game.user().items.getItemNum(1303), 8 - 3);
    game.expectSameAfterRestart();
}

// The details would open a second after the tap, and show the result as whatever comes next.
TEST(EvolutionTest, ATapOnTheResultIsForgottenOnceThePlayerLeaves)
{
    RaisingGame game;
    game.start(place::kSelectEvol);
    game.choose(place::kSelectEvol, 56);
    game.waitFor(place::kEvol);
    game.tap(game.find("evolFrame.png", 1));
    game.step(18);
    game.goTo(place::kHome);
    EXPECT_EQ(game.user().land.preview, 0u);
}

TEST(EvolutionTest, ARecipeThatRunsOutCostsNothing)
{
    RaisingGame game({.tall = true});
    game.start(place::kSelectEvol);
    game.choose(place::kSelectEvol, 24);
    game.waitFor(place::kEvolBranch);
    game.look("evol-branch-tall");
    game.world.set("master/13", {0, 15}, 11, "{now-1h}");
    game.tap("evolButtonLimit.png");
    game.waitFor(place::kEvol);
    game.look("evol-ready-tall");
    game.tap(game.find("進化", 1));
    game.waitFor("閉じる");
    game.tap("閉じる");
    game.waitFor(place::kSelectEvol);
    EXPECT_EQ(game.user().me.gold, 1'250'000);
    game.expectServersBooks();

    game.choose(place::kSelectEvol, 24);
    game.waitFor(place::kEvol);  // one recipe is left
    game.expectSameAfterRestart();
}

TEST(EvolutionTest, MissingItemsBlockTheButtonAndGoldAloneIsEnough)
{
    RaisingGame game;
    game.start(place::kSelectEvol);
    game.choose(place::kSelectEvol, 1);
    game.waitFor(place::kEvol);
    game.look("evol-short");
    game.tap(game.find("進化", 1));
    game.back();
    const int gold = std::exchange(game.user().me.gold, 0);
    game.choose(place::kSelectEvol, 56);
    game.waitFor(place::kEvol);
    game.tap(game.find("進化", 1));
    game.settle();
    ASSERT_EQ(game.asked("/user_monster/evol.php"), 0);
    game.back();
    game.user().me.gold = gold;
    game.choose(place::kSelectEvol, 56);
    game.waitFor(place::kEvol);
    game.tap(game.find("進化", 1));
    game.tap("skipButton.png");
    game.tap(generalText("MonsterDetail"));
    game.waitFor(place::kMonsterDetail);
    EXPECT_EQ(game.user().monsters.find(56).monsterId, 242u);
    game.back();
    game.waitFor(place::kEvol);
    EXPECT_TRUE(game.sees("characterIconEmpty.png"));  // its recipe is for what it was
    game.expectSameAfterRestart();
}
