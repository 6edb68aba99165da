#include "Classes/Make/MakeRules.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "tests/Classes/Make/WorkshopGame.h"

namespace {

constexpr char kSell[] = "/user_make/sell_item_delete.php";

class SellingJourney : public testing::TestWithParam<Start>
{
protected:
    WorkshopGame game{GetParam()};
};

}  // namespace

INSTANTIATE_TEST_SUITE_P(Workshop, SellingJourney, kBothHeights, heightName);

TEST_P(SellingJourney, ARareStackAsksOnceMore)
{
    game.start(place::kMakeMain);
    game.tap("売る");
    game.look("sell-types");
    game.tap("素材");
    game.look("sell-stacks");
    const engine::Vec row = game.find("金のかけら");
    game.tap("金のかけら");
    for (const char* button : {"-", "+", "+", "-"}) {
        game.tap(button);
    }
    game.look("sell-stack");
    game.tap("売る");
    game.look("sell-rare");
    EXPECT_EQ(game.asked(kSell), 0);
    game.tap("売る");
    game.settle();
    game.waitFor("19個");
    game.expectGold(game.kGold + 600);
    EXPECT_EQ(game.record.items(1003), 19);
    EXPECT_EQ(game.record.number("user_chara", chara::kThingsSold), 212);
    EXPECT_EQ(game.find("金のかけら").y, row.y);
}

TEST_P(SellingJourney, PickedWeaponsAreSoldTogether)
{
    game.start(place::kSelectSellType);
    game.tap("武器");
    game.tap("月光の剣");  // equipped
    EXPECT_TRUE(game.sees("0/10"));
    EXPECT_EQ(wearerOf(game.user(), 21), 1u) << "a guard is as safe";
    game.look("sell-equipped");
    for (const char* name : {"霧切りの剣", "谷風の弓", "森番の斧", "霧切りの剣"}) {
        game.pick(name);
    }
    game.scrollTo("谷風の弓");
    game.look("sell-picked");
    EXPECT_NEAR(game.nearest("1", "谷風の弓").y, game.find("谷風の弓").y, 20);
    game.tap("OK");
    game.look("sell-weapons");
    game.tap("売る");
    game.settle();
    game.waitFor("0/10");
    game.expectGold(game.kGold + 280);
    EXPECT_EQ(game.sent(kSell, "target_id"), "14,16");

    game.start();
    EXPECT_FALSE(game.user().weapons.records().contains(14));
    EXPECT_FALSE(game.user().weapons.records().contains(16));
    EXPECT_EQ(game.user().me.sellCount, 214);
}

TEST(SellingTest, TheLastPiecesLeaveAnEmptyListAndGoldStopsAtItsLimit)
{
    WorkshopGame game;
    game.world.set("define", "USER_DATA_GAME_MONEY_MAX", game.kGold + 30);
    game.record.clear("items");
    game.record.add("items", {0, 1001, 2});
    game.start(place::kSelectSellType);
    game.tap("素材");
    game.tap("鉄のかけら");
    game.tap("+");
    game.tap("+");
    game.server.spoil(kSell, {.refusal = {"PARAM_ERROR", {"no"}}, .times = 1});
    game.tap("売る");
    game.tap(generalText("Retry"));
    game.waitFor("アイテムを持っていません");
    game.look("sell-nothing");
    EXPECT_EQ(game.sent(kSell, "num"), "2");
    EXPECT_EQ(game.sent("/user_data/update.php", "param"), std::to_string(game.kGold + 30));
    game.expectGold(game.kGold + 30);
}

TEST(SellingTest, WithoutALimitGoldGrowsWithEachSale)
{
    WorkshopGame game;
    std::string defines = game.server.ask("/define/index.php", "", game.now()).value();
    const std::size_t limit = defines.find("USER_DATA_GAME_MONEY_MAX@");
    defines.erase(limit, defines.find(',', limit) + 1 - limit);
    game.server.spoil("/define/index.php", {.body = defines});
    game.start(place::kSelectSellType);
    game.tap("武器");
    for (const char* name : {"霧切りの剣", "谷風の弓"}) {
        game.pick(name);
        game.tap("OK");
        game.tap("売る");
        game.settle();
        game.waitFor("0/10");
    }
    game.expectGold(game.kGold + 400);
    EXPECT_FALSE(game.takeMissing().empty());  // the log tells of the limit
}

TEST(SellingTest, ALongSaleListDoesNotPushAShortRecipeListOutOfSight)
{
    WorkshopGame game;
    game.start(place::kSelectSellType);
    game.tap("武器");
    game.waitFor(place::kSelectSellItem);
    game.tap("returnButton.png");
    game.goTo(place::kHome);
    game.goTo(place::kSelectMakeCategory);
    game.tap("剣");
    EXPECT_TRUE(game.sees("木の剣"));
}
