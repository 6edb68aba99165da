#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "tests/Classes/Make/WorkshopGame.h"

namespace {

constexpr char kUpdate[] = "/user_weapon/update.php";
constexpr char kSucceeded[] = "精錬に成功しました！";
constexpr std::size_t kPlusColumn = 4;

constexpr std::size_t kFirstChance = 3;  // its column in the server's settings

// The chance of the step from plus 4 to 5.
void setChance(WorkshopGame& game, int percent)
{
    game.world.set("settings/2", {0, "chances"}, kFirstChance + 4, percent);
}

void expectClearStage(const WorkshopGame& game)
{
    EXPECT_EQ(game.tree().find("makeAnimation"), std::string::npos);
    EXPECT_EQ(game.tree().find("effect6"), std::string::npos);
    EXPECT_FALSE(GameData::getInstance().isFooterLocked());
}

class RefiningJourney : public testing::TestWithParam<Start>
{
protected:
    WorkshopGame game{GetParam()};
};

}  // namespace

INSTANTIATE_TEST_SUITE_P(Workshop, RefiningJourney, kBothHeights, heightName);

TEST_P(RefiningJourney, TheFirstPlusTakesOneBlow)
{
    game.start(place::kMakeMain);
    game.tap("精錬する");
    game.look("refine-types", 20);
    game.tap("武器");
    EXPECT_FALSE(game.sees("成功率アップ！"));
    game.look("refine-list");
    game.pick("霧切りの剣");
    game.look("refine-page");
    game.tap("ゴールドで精錬");
    game.look("refine-check");
    game.tap("精錬する");
    game.waitFor(game.kAnvil);
    game.look("refine-blow", 84);
    game.waitFor(kSucceeded);
    game.look("refine-result");
    EXPECT_TRUE(game.sees("0 → + 1"));
    EXPECT_TRUE(game.sees("（+3）"));
    EXPECT_EQ(game.heard("se07.wav"), 1);
    game.tap("戻る");
    game.waitFor(place::kSelectRefineItem);
    game.expectGold(game.kGold - 1000);
    EXPECT_EQ(game.record.number("weapons", {standin::kKey, 13}, kPlusColumn), 1);
    EXPECT_TRUE(game.sees("霧切りの剣")) << "the list is where it was";
    expectClearStage(game);
}

TEST_P(RefiningJourney, AFailureOnlyCostsGold)
{
    setChance(game, 0);
    game.start();
    game.openRefining(2);
    game.refine();
    game.waitFor("makeAnimationExplosion.png");
    game.look("refine-explosion", 8);
    game.look("refine-smoke", 45);
    game.look("refine-failed", 150);
    game.waitFor(place::kSelectRefineItem);
    EXPECT_EQ(game.heard("se07.wav"), 4);
    EXPECT_EQ(game.heard("se29.wav"), 1);
    game.expectGold(game.kGold - 10'000);
    EXPECT_EQ(game.asked(kUpdate), 0);
    EXPECT_EQ(game.user().weapons.find(2).plus, 4);
    expectClearStage(game);
}

TEST_P(RefiningJourney, TheLongAnimationEndsInASuccess)
{
    setChance(game, 100);
    game.start();
    game.openRefining(2);
    game.refine();
    game.waitFor("makeAnimationSuccessChar1_2.png");
    game.look("refine-succeeded", 105);
    game.waitFor(kSucceeded);
    EXPECT_TRUE(game.sees("+ 4 → + 5"));
    game.tap("戻る");
    game.waitFor(place::kSelectRefineItem);
    EXPECT_EQ(game.sent(kUpdate, "param0"), "2,5");
    expectClearStage(game);
}

TEST(RefiningTest, TouchesSkipTheAnimationAndAPackRaisesTheChance)
{
    WorkshopGame game;
    game.world.set("packs", {0, 2}, 19, 100);
    setChance(game, 1);
    game.start();
    game.openRefining(2);
    game.server.spoil("/user_data/update.php", {.status = 500, .times = 1});
    game.tap("ゴールドで精錬");
    game.tap("精錬する");
    game.tap(generalText("Retry"));
    game.waitFor(game.kAnvil);
    game.tap(engine::Vec{160, 150});
    game.tap(engine::Vec{160, 150});
    EXPECT_TRUE(game.sees(kSucceeded));
    game.tap("戻る");
    game.waitFor(place::kSelectRefineItem);
    game.expectGold(game.kGold - 10'000);
    expectClearStage(game);
}

TEST(RefiningTest, ARefusedPlusIsSentAgain)
{
    WorkshopGame game;
    game.start();
    game.openRefining(13);
    game.server.spoil(kUpdate, {.refusal = {"PARAM_ERROR", {"no"}}, .times = 1});
    game.tap("ゴールドで精錬");
    game.tap("精錬する");
    game.tap(generalText("Retry"));
    game.waitFor(kSucceeded);
    game.expectGold(game.kGold - 1000);
    EXPECT_EQ(game.record.number("weapons", {standin::kKey, 13}, kPlusColumn), 1);
}

TEST(RefiningTest, TheButtonNeedsGoldRoomAndARate)
{
    const struct
    {
        int weaponId;
        int gold;
        std::size_t rates;
        bool isEnabled;
    } cases[] = {{2, 10'000, 10, true},
                 {2, 9'999, 10, false},
                 {35, 99'999, 11, false},
                 {2, 99'999, 4, false}};
    for (const auto& [weaponId, gold, rates, isEnabled] : cases) {
        WorkshopGame game;
        game.record.set("user_data", userData::kGold, gold);
        game.world.change("settings/2", [rates](standin::Table& settings) {
            settings[0].resize(kFirstChance + rates, "50:50");
        });
        game.start();
        game.openRefining(weaponId);
        game.tap(game.find("ゴールドで精錬"));
        EXPECT_EQ(game.sees("精錬しますか？") > 0, isEnabled) << weaponId << " with " << gold;
    }
}

TEST(RefiningTest, TheSmithExplainsRefiningOnce)
{
    WorkshopGame game;
    game.record.set("user_data", userData::kSeenLessons, 111110);
    game.start(place::kMakeMain);
    game.tap("精錬する");
    game.look("refine-lesson", 70);
    game.tap("skipButton.png");
    game.closePages();
    game.waitUntilGone("次へ");
    EXPECT_EQ(game.record.text("user_data", userData::kSeenLessons), "111111");
    game.step(40);
    game.tap("防具");
    game.waitFor(place::kSelectRefineItem);
    game.tap("returnButton.png");
    game.waitFor(place::kSelectRefineType);
    EXPECT_FALSE(game.sees("次へ"));
}
