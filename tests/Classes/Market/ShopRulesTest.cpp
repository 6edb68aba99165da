#include "Classes/Market/Shops/ShopRules.h"

#include <gtest/gtest.h>

TEST(ShopRulesTest, ThePriceIsNamedBeforeAnyOtherObstacle)
{
    const struct
    {
        OfferTerms terms;
        int funds;
        Obstacle obstacle;
    } cases[] = {
        {{.price = 10, .taken = 999}, 10, Obstacle::None},
        {{.price = 10}, 9, Obstacle::TooDear},
        {{.price = 10, .limit = 2, .taken = 1}, 10, Obstacle::None},
        {{.price = 10, .limit = 2, .taken = 2}, 10, Obstacle::SoldOut},
        {{.price = 10, .limit = 2, .taken = 3}, 9, Obstacle::TooDear},
        {{.price = 10, .overflows = true}, 10, Obstacle::Overflow},
        {{.price = 10, .overflows = true}, 9, Obstacle::TooDear},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(findObstacle(c.terms, c.funds), c.obstacle) << &c - cases;
    }
}

TEST(ShopRulesTest, ListsUnboughtPacksOnSaleByTheirOrder)
{
    const std::map<int, AppPackData> packs{
        {1, {.sale = {100, 200}, .order = 9}},
        {2, {.sale = {100, 300}, .order = 5}},
        {3, {.sale = {150, 300}, .order = 5}},
    };
    using Ids = std::vector<int>;
    EXPECT_EQ(listPacks(packs, {}, 99), Ids{});
    EXPECT_EQ(listPacks(packs, {}, 100), (Ids{2, 1}));
    EXPECT_EQ(listPacks(packs, {}, 200), (Ids{3, 1}));
    EXPECT_EQ(listPacks(packs, {{3, 160}, {1, 0}}, 200), (Ids{2, 1}));
    EXPECT_EQ(listPacks(packs, {}, 201), Ids{3});
}

TEST(ShopRulesTest, APackRaisesTheBoxNoHigherThanItsLastLevel)
{
    EXPECT_EQ(raiseBoxLevel(20, 2, 40), 22);
    EXPECT_EQ(raiseBoxLevel(39, 2, 40), 40);
    EXPECT_EQ(raiseBoxLevel(39, 2, 30), 39);
}

TEST(ShopRulesTest, RemainingTimes)
{
    const struct
    {
        long seconds;
        TimeLeft pack, beginner;
    } cases[] = {
        {59, {"00", "Minuts"}, {"59", "Second"}},       {60, {"01", "Minuts"}, {"01", "Minuts"}},
        {3600, {"00", "Minuts"}, {"01", "Hour"}},       {3601, {"01", "Hour"}, {"01", "Hour"}},
        {168 * 3600, {"168", "Hour"}, {"168", "Hour"}}, {-1, {"", "Minuts"}, {"", "Second"}},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(createAppPackBuyTimeString(c.seconds), c.pack) << c.seconds;
        EXPECT_EQ(createBeginnerTimeString(c.seconds), c.beginner) << c.seconds;
    }
}
