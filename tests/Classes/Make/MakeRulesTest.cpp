#include "Classes/Make/MakeRules.h"

#include "tests/Classes/Make/WorkshopGame.h"

TEST(MakeRulesTest, ASlotIsFinishedFromItsLastSecondOn)
{
    constexpr std::time_t kNow = 1000;
    EXPECT_EQ(slotState({.recipeId = -1}, kNow), SlotState::Locked);
    EXPECT_EQ(slotState({.recipeId = 0, .finish = kNow + 5}, kNow), SlotState::Empty);
    EXPECT_EQ(slotState({.recipeId = 7, .finish = kNow + 1}, kNow), SlotState::Making);
    EXPECT_EQ(slotState({.recipeId = 7, .finish = kNow}, kNow), SlotState::Finished);
    EXPECT_EQ(timeLeft({.recipeId = 7, .finish = kNow - 9}, kNow), 0);
}

TEST(MakeRulesTest, SpeedShortensTheMaking)
{
    for (const auto& [seconds, speed, expected] : {std::tuple{3600, 100, 3600},
                                                   {3600, 200, 1800},
                                                   {3600, 150, 2400},
                                                   {600, 145, 413},
                                                   {30'000'000, 100, 30'000'000}}) {
        _BlendData recipe;
        recipe.seconds = seconds;
        EXPECT_EQ(makingTime(recipe, speed), expected) << seconds << " at " << speed;
    }
}

TEST(MakeRulesTest, PageAndListJudgeARecipe)
{
    WorkshopGame game;
    game.record.set("user_data", userData::kGold, 500);
    game.record.set("items", {standin::kKey, 200101}, 2, 999);
    game.start();
    constexpr int kMaterial = _ItemData::Material;
    constexpr int kWeapon = _ItemData::Weapon;
    constexpr int kSpecial = _ItemData::SpecialItem;
    const struct
    {
        const char* name;
        int kind;
        unsigned product;
        int price;
        _MaterialData material;
        MakeObstacle obstacle;
        bool isMakeable;
    } cases[] = {
        {"just enough", kMaterial, 1002, 500, {1001, 182}, MakeObstacle::None, true},
        {"one piece short", kMaterial, 1002, 500, {1001, 183}, MakeObstacle::Materials, false},
        {"gold is named before materials",
         kWeapon,
         10001,
         501,
         {1001, 183},
         MakeObstacle::Gold,
         false},
        {"stock is named before gold", kMaterial, 1601, 501, {1001, 1}, MakeObstacle::Stock, false},
        {"a full stock alone", kMaterial, 1601, 1, {1001, 1}, MakeObstacle::Stock, false},
        {"a special item's stock", kSpecial, 200101, 1, {1001, 1}, MakeObstacle::Stock, false},
        {"weapons have no stock", kWeapon, 10003, 1, {10002, 3}, MakeObstacle::None, true},
        {"the list ignores weapons", kWeapon, 10003, 1, {10002, 4}, MakeObstacle::Materials, true},
        {"special items count", kWeapon, 10003, 1, {200102, 10}, MakeObstacle::Materials, false},
    };
    for (const auto& test : cases) {
        const _BlendData recipe{.kind = test.kind,
                                .price = test.price,
                                .materials = {test.material},
                                .productId = test.product,
                                .productCount = 1};
        EXPECT_EQ(findObstacle(game.user(), recipe), test.obstacle) << test.name;
        EXPECT_EQ(isMakeable(game.user(), recipe), test.isMakeable) << test.name;
    }
}

TEST(MakeRulesTest, ExactlyTheRequiredWeaponsCanBePicked)
{
    MaterialPicks picks({{10, 2}, {20, 1}});
    picks.toggle(1, 10);
    picks.toggle(2, 10);
    picks.toggle(3, 10);  // one too many
    picks.toggle(4, 30);  // not in the recipe
    EXPECT_FALSE(picks.isComplete());
    picks.toggle(5, 20);
    EXPECT_TRUE(picks.isComplete());
    EXPECT_EQ(picks.weaponIds(), (std::set<unsigned>{1, 2, 5}));
    picks.toggle(1, 10);
    EXPECT_FALSE(picks.isComplete());
    EXPECT_TRUE(picks.needsMore(10));
}

TEST(MakeRulesTest, WeaponsAbovePlusFiveHandDownPower)
{
    const struct
    {
        std::vector<UsedWeapon> weapons;
        int kind;
        WeaponPower bonus;
    } cases[] = {
        {{{{900, 900}, 5}}, _ItemData::Weapon, {0, 0}},
        {{{{101, 1}, 6}}, _ItemData::Weapon, {6, 1}},
        {{{{50, 0}, 6}, {{70, 0}, 6}}, _ItemData::Weapon, {4, 0}},
        {{{{50, 0}, 6}, {{70, 0}, 6}}, _ItemData::Material, {7, 0}},
        {{{{0, 90}, 10}, {{0, 900}, 2}}, _ItemData::Guard, {0, 23}},  // only one is counted
    };
    for (const auto& [weapons, kind, bonus] : cases) {
        EXPECT_EQ(inheritedBonus(weapons, kind), bonus) << bonus.attack << "/" << bonus.defence;
    }
}

TEST(MakeRulesTest, RefiningHasAPriceAndAChance)
{
    EXPECT_EQ(refinePrice(3, 2), 4500);

    const std::vector<int> rates{100, 50, 0};
    EXPECT_EQ(refineRate(rates, 1, 0), 50);
    EXPECT_EQ(refineRate(rates, 1, 2), 100);
    EXPECT_EQ(refineRate(rates, 3, 0), std::nullopt);
    EXPECT_EQ(refineRate(rates, -1, 0), std::nullopt);
    for (const auto& [rate, random, succeeds] :
         {std::tuple{50, 149u, true}, {50, 150u, false}, {100, 99u, true}, {0, 0u, false}}) {
        EXPECT_EQ(refineSucceeds(rate, random), succeeds) << rate << " against " << random;
    }
}

TEST(MakeRulesTest, ASaleTakesTenWeaponsInTheOrderOfPicking)
{
    std::vector<unsigned> picks;
    for (unsigned id = 11; id >= 1; --id) {
        toggleSalePick(picks, id);
    }
    toggleSalePick(picks, 10);
    toggleSalePick(picks, 20);
    EXPECT_EQ(picks, (std::vector<unsigned>{11, 9, 8, 7, 6, 5, 4, 3, 2, 20}));
}

TEST(MakeRulesTest, ASaleHasATotalAndMayBeRare)
{
    std::vector<SoldItem> items{{.price = 5'000'000, .rarity = 2, .count = 999}, {.price = 30}};
    EXPECT_EQ(saleTotal(items), 4'995'000'030);
    EXPECT_FALSE(isRareSale(items));
    items.push_back({.rarity = 3});
    EXPECT_TRUE(isRareSale(items));
}
