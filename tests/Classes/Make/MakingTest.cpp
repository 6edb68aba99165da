#include <gmock/gmock.h>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "tests/Classes/Make/WorkshopGame.h"

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {

constexpr char kConsume[] = "/user_make/consume_material.php";
constexpr char kCollect[] = "/user_make/get_slot.php";
constexpr char kShorten[] = "/user_make/use_short.php";
constexpr char kArm[] = "setStatusNotification";
// Columns of the player's table "workshop".
enum : std::size_t {
    kRecipeColumn = 2,
    kFinishColumn,
    kAttackColumn = 5,
    kDefenceColumn,
    kPiecesColumn
};

void openSilver(WorkshopGame& game)
{
    game.start(place::kSelectMakeSlot);
    game.openRecipe({"素材", "銀のかけら"});
}

void expectSilverStartedOnce(const WorkshopGame& game)
{
    game.expectGold(game.kGold - 100);
    EXPECT_EQ(game.record.items(1001), 172);
    EXPECT_EQ(game.user().items.getItemNum(1001), 172);
    EXPECT_EQ(game.record.number("workshop", {standin::kKey, 4}, kRecipeColumn), 1002);
    EXPECT_EQ(game.record.number("workshop", {standin::kKey, 4}, kFinishColumn),
              game.user().make.slots()[3].finish);
}

class MakingJourney : public testing::TestWithParam<Start>
{
protected:
    WorkshopGame game{GetParam()};
};

}  // namespace

INSTANTIATE_TEST_SUITE_P(Workshop, MakingJourney, kBothHeights, heightName);

TEST_P(MakingJourney, AFinishedWeaponIsCollected)
{
    game.start(place::kMakeMain);
    game.look("menu");
    game.tap(game.find(generalText("Make"), 1));  // the first is the headline
    game.waitFor(place::kSelectMakeSlot);
    game.look("slots", 130);
    game.tap("世界樹の小枝");
    game.waitFor("完成しました！");
    game.look("finish-flash", 6);
    game.look("finish", 30);
    const _UserWeaponData made = game.user().weapons.records().rbegin()->second;
    EXPECT_EQ(made.itemId, 10307u);
    EXPECT_TRUE(game.sees("（+" + std::to_string(made.attack + 4) + "）")) << game.texts();
    EXPECT_EQ(game.heard("jin04.m4a"), 1);

    game.tap("戻る");
    game.waitFor("panelMIssion.png");
    EXPECT_EQ(game.user().make.slots()[0], _MakeSlotData{});
    EXPECT_EQ(game.record.number("workshop", {standin::kKey, 1}, kRecipeColumn), 0);
    EXPECT_EQ(game.sent("/user_title_progress_make_weapon/update.php", "param0"), "4,1111100");
    EXPECT_EQ(game.sent("/data_mining/create_item.php", "item_id"), "10307");
}

TEST_P(MakingJourney, AMaterialIsMadeAndCountsOnAfterARestart)
{
    game.start(place::kSelectMakeSlot);
    game.pick("作成できます");
    game.look("types");
    game.pick("素材");
    game.look("recipes");
    game.pick("銀のかけら");
    game.look("recipe-material");
    EXPECT_TRUE(game.sees("00:06:53"));
    game.takeAsked();
    game.tap("作成");
    game.waitFor(game.kAnvil);
    game.look("making", 82);
    game.waitFor(place::kSelectMakeSlot);

    expectSilverStartedOnce(game);
    EXPECT_THAT(
        game.takeAsked(),
        testing::ElementsAre("/system/time.php", "/user_data/select.php", "/user_mail/select.php",
                             "/user_data/select.php", "/user_data/update.php", kConsume,
                             "/user_make/update.php", "/user_item/select.php"));
    // A second may have passed meanwhile.
    EXPECT_THAT(game.javaCalls(kArm),
                Contains(testing::ContainsRegex("41[23] アイテムの作成が完了しました")));
    EXPECT_FALSE(game.sees(game.kAnvil));
    EXPECT_FALSE(GameData::getInstance().isFooterLocked());

    game.start(place::kSelectMakeSlot);
    game.scrollTo("銀のかけら");
    game.skipTime(240);
    game.step();
    EXPECT_TRUE(game.reads("00:02:")) << game.texts();
    const int finished = game.sees("完成！");
    game.skipTime(180);
    game.step(2);
    EXPECT_EQ(game.sees("完成！"), finished + 1);
    game.tap("銀のかけら");
    game.waitFor("完成しました！");
    game.look("finish-material", 35);
    EXPECT_EQ(game.user().items.getItemNum(1002), 65);
}

TEST_P(MakingJourney, APickedWeaponIsUsedUp)
{
    game.start(place::kSelectMakeSlot);
    game.pick("作成できます");
    game.tap("武器");
    game.look("categories");
    game.tap("剣");
    game.pick("霧切りの剣");
    game.look("recipe-weapon");
    game.tap("素材");
    game.look("recipe-needs");
    EXPECT_TRUE(game.sees("鉄の剣")) << game.texts();
    game.tap("次へ");
    game.waitFor(place::kSelectMaterialWeapon);

    game.user().monsters.setAtkWeaponID(40, 15);
    game.tap(game.find("鉄の剣"));
    EXPECT_FALSE(game.sees("使う")) << "a monster wears it";
    game.user().monsters.setAtkWeaponID(40, 0);

    const auto answer = [this](const char* button) {
        game.tap(game.find("鉄の剣"));
        game.look("use-weapon");
        game.tap(button);
        game.step(10);
    };
    game.tap(game.find("作成"));
    answer("使う");
    game.look("weapons-picked");
    answer("解除する");
    game.tap(game.find("作成"));
    EXPECT_EQ(game.asked(kConsume), 0);

    answer("使う");
    game.tap("作成");
    game.waitFor(place::kSelectMakeSlot);
    EXPECT_EQ(game.sent(kConsume, "del_weapon_id"), "15");
    EXPECT_FALSE(game.record.has("weapons", {standin::kKey, 15}));
    EXPECT_FALSE(game.user().weapons.records().contains(15));
}

TEST_P(MakingJourney, AStoneShortensASlotAndOtherNotificationsStay)
{
    openSilver(game);
    game.tap("作成");
    game.waitFor(game.kAnvil);
    game.tap(engine::Vec{160, 150});  // ends the lead-in
    game.tap(engine::Vec{160, 150});  // ends the animation
    ASSERT_EQ(game.place(), place::kSelectMakeSlot);
    const std::size_t armed = game.javaCalls(kArm).size();

    game.tap("金のかけら");
    game.look("in-the-making");
    game.tap("時間を短縮する");
    game.look("shorten");
    game.tap("使う");
    game.waitFor(place::kSelectMakeSlot);
    EXPECT_EQ(game.user().me.stones(), 369);
    EXPECT_EQ(game.record.stones(), 369);
    EXPECT_EQ(game.sees("完成！"), 2);
    auto calls = game.javaCalls(kArm);
    calls.erase(calls.begin(), calls.begin() + static_cast<std::ptrdiff_t>(armed));
    EXPECT_THAT(calls, Contains(HasSubstr("アイテムの作成")).Times(1));
    EXPECT_THAT(*game.savedFile("9.dat"), testing::StartsWith("make3"));
}

TEST_P(MakingJourney, ARecipeSaysWhyItCannotBeMade)
{
    game.record.set("user_data", userData::kGold, 100);
    game.record.set("items", {standin::kKey, 1402}, 2, 1);
    game.start(place::kSelectMakeSlot);
    game.openRecipe({"とくべつな装備", "親方の金づち"});
    game.tap("特性");
    game.look("recipe-property");
    game.tap("素材");
    game.look("recipe-lacking");
    EXPECT_TRUE(game.sees("ゴールドが足りないため作成できません"));
    game.tap(game.find("作成"));
    game.settle();
    EXPECT_EQ(game.asked(kConsume), 0);
}

TEST_P(MakingJourney, TheLessonGivesAStoneAndPointsAtTheMarket)
{
    game.record.set("user_data", userData::kTutorialStep, 5);
    game.start(place::kMakeMain);
    game.look("lesson", 70);
    game.tap("skipButton.png");
    game.closePages();
    game.look("lesson-gift");
    EXPECT_EQ(game.user().me.stones(), 370);
    game.tap("次へ");
    game.waitFor("returnButton.png");
    game.look("lesson-over", 60);
    EXPECT_EQ(game.user().me.stones(), 371);
    EXPECT_EQ(game.record.stones(), 371);
    EXPECT_EQ(GameData::getInstance().footerHands, std::set{FooterButton::Market});
    game.tap(engine::Vec{288, 28});
    game.waitFor(place::kMarketMenu);
}

TEST_P(MakingJourney, WithoutMaterialsThereAreNoRecipes)
{
    game.record.clear("items");
    game.start(place::kSelectMakeType);
    game.tap("素材");
    game.look("no-recipes");
    EXPECT_TRUE(game.reads("作成できるものが、まだありません"));
    game.tap("returnButton.png");
    game.waitFor(place::kSelectMakeType);
}

TEST(MakingTest, SpecialItemsAreUsedUpAndDelivered)
{
    WorkshopGame game;
    game.world.set("master/1", {0, 1002}, 5, "200102:9");
    game.world.set("master/1", {0, 1002}, 7, 200103);
    game.world.set("master/1", {0, 1002}, 8, 2);
    game.start(place::kSelectMakeSlot);
    game.openRecipe({"素材", "ふっかつの羽"});
    game.tap("作成");
    game.waitFor(place::kSelectMakeSlot);
    EXPECT_EQ(game.record.number("workshop", {standin::kKey, 4}, kPiecesColumn), 2);
    game.skipTime(600);
    game.tap("ふっかつの羽");
    game.waitFor("完成しました！");
    EXPECT_EQ(game.user().items.getItemNum(200102), 0);
    EXPECT_EQ(game.user().items.getItemNum(200103), 4);
    EXPECT_EQ(game.asked("/user_title_progress_make_weapon/update.php"), 0);
}

TEST(MakingTest, WhatThePlayerCantHoldStaysInItsSlot)
{
    WorkshopGame game;
    game.record.set("workshop", {standin::kKey, 1}, kRecipeColumn, 1002);
    game.record.set("items", {standin::kKey, 1002}, 2, 999);
    game.start(place::kSelectMakeSlot);
    game.tap("銀のかけら");
    game.waitUntil([&game] { return game.reads("これ以上は持てない"); });
    game.look("no-room");
    game.tap(generalText("Close"));
    game.settle();
    EXPECT_EQ(game.asked(kCollect), 0);
    EXPECT_EQ(game.sees("完成！"), 1);
}

// The slot is empty by then, so the server refuses to hand it out again.
TEST(MakingTest, AProductWhoseReplyIsLostIsShown)
{
    WorkshopGame game;
    game.record.set("workshop", {standin::kKey, 1}, kRecipeColumn, 1002);
    const long held = game.record.items(1002);
    game.start(place::kSelectMakeSlot);
    game.server.spoil(kCollect, {.cut = true, .times = 1});
    game.tap("銀のかけら");
    game.tap(generalText("Retry"));
    game.waitFor("戻る");
    game.look("lost-reply");
    EXPECT_TRUE(game.sees("銀のかけら"));
    EXPECT_EQ(game.record.items(1002), held + 1);
    EXPECT_EQ(game.user().items.getItemNum(1002), held + 1);
}

// The server has handed out nothing, and refuses for a moment.
TEST(MakingTest, AProductThatStaysInItsSlotIsntLostToTheNextMaking)
{
    WorkshopGame game;
    game.record.set("user_data", userData::kMissions, "111111111");
    game.record.set("workshop", {standin::kKey, 1}, kRecipeColumn, 1002);
    const long held = game.record.items(1002);
    game.start(place::kSelectMakeSlot);
    game.server.spoil(kCollect, {.status = 503, .times = 1});
    game.tap("銀のかけら");
    game.waitFor(generalText("Retry"));
    game.server.spoil(kCollect, {.refusal = {"PARAM_ERROR", {"busy"}}, .times = 1});
    game.tap(generalText("Retry"));
    game.settle();
    EXPECT_FALSE(game.reads("完成しました！"));
    game.tap("完成！");
    game.waitFor("戻る");
    EXPECT_EQ(game.record.items(1002), held + 1);
    EXPECT_EQ(game.user().items.getItemNum(1002), held + 1);
}

TEST(MakingTest, TwoRefinedWeaponsHandDownTheirAverage)
{
    WorkshopGame game;
    game.record.remove("weapons", {standin::kKey, 15});
    for (const int weapon : {33, 34}) {
        game.record.set("weapons", {standin::kKey, weapon}, 6, 20);  // defence
    }
    game.start(place::kSelectMakeSlot);
    game.openRecipe({"とくべつな装備", "双子の剣"});
    game.tap("次へ");
    for (const char* plus : {"+ 6", "+ 8"}) {
        game.tap(plus);
        game.tap("使う");
    }
    game.tap("作成");
    game.waitFor(game.kAnvil);
    game.tap(engine::Vec{160, 150});
    game.tap(engine::Vec{160, 150});
    EXPECT_EQ(game.place(), place::kSelectMaterialWeapon) << "touches don't skip this animation";
    game.waitFor(place::kSelectMakeSlot);
    // 5 % of 48 and 15 % of 50, each rounded up. Of the defence, 5 % of 26 and 15 % of 28.
    EXPECT_EQ(game.user().make.slots()[3].attackBonus, 6);
    EXPECT_EQ(game.record.number("workshop", {standin::kKey, 4}, kAttackColumn), 6);
    EXPECT_EQ(game.record.number("workshop", {standin::kKey, 4}, kDefenceColumn), 4);
}

TEST(MakingTest, RetryFinishesAMakingAndTakesEverythingOnce)
{
    const standin::Trouble troubles[] = {{.status = 500, .times = 1},
                                         {.refusal = {"PARAM_ERROR", {"no"}}, .times = 1},
                                         {.body = "<html>", .times = 1}};
    for (const char* path : {"/user_mail/select.php", "/user_data/update.php", kConsume,
                             "/user_make/update.php", "/user_item/select.php"}) {
        for (const standin::Trouble& trouble : troubles) {
            SCOPED_TRACE(path);
            WorkshopGame game;
            openSilver(game);
            game.server.spoil(path, trouble);
            game.tap("作成");
            game.waitFor(generalText("Retry"));
            EXPECT_THAT(game.javaCalls(kArm), Not(Contains(HasSubstr("アイテムの作成"))));
            game.tap(generalText("Retry"));
            game.waitFor(place::kSelectMakeSlot);
            expectSilverStartedOnce(game);
        }
    }
}

TEST(MakingTest, ADoubleTapOnARecipeMakesNothing)
{
    WorkshopGame game;
    openSilver(game);
    const engine::Vec make = game.find("作成", game.sees("作成") - 1);
    game.goTo(place::kSelectItem);
    game.step(10);
    game.doubleTap(make);
    EXPECT_EQ(game.place(), place::kIndividualItem);
    EXPECT_EQ(game.asked(kConsume), 0);
}

TEST(MakingTest, RetryFinishesACollectionAndAShortening)
{
    WorkshopGame game;
    game.start(place::kSelectMakeSlot);
    for (const char* path : {kShorten, kCollect}) {
        game.server.spoil(path, {.refusal = {"PARAM_ERROR", {"no"}}, .times = 1});
    }
    game.tap("金のかけら");
    game.tap("時間を短縮する");
    game.tap("使う");
    game.tap(generalText("Retry"));
    game.waitFor(place::kSelectMakeSlot);
    game.tap("金のかけら");
    game.tap(generalText("Retry"));
    game.waitFor("完成しました！");
    EXPECT_EQ(game.user().me.stones(), 369);
    EXPECT_EQ(game.user().items.getItemNum(1003), 22);
}

TEST(MakingTest, AShorteningWhoseReplyIsLostShowsWhatTheServerHasTaken)
{
    WorkshopGame game;
    game.start(place::kSelectMakeSlot);
    game.server.spoil(kShorten, {.cut = true, .times = 1});
    game.tap("金のかけら");
    game.tap("時間を短縮する");
    game.tap("使う");
    game.tap(generalText("Retry"));
    game.waitFor(place::kSelectMakeSlot);
    EXPECT_EQ(game.record.stones(), 368);
    EXPECT_EQ(game.user().me.stones(), 368);
}

TEST(MakingTest, TheServersClockDecidesWhetherASlotIsFinished)
{
    WorkshopGame game;
    game.start(place::kSelectMakeSlot);
    const std::time_t finish = game.user().make.slots()[0].finish;
    game.server.spoil("/system/time.php", {.body = "1," + std::to_string(finish - 60), .times = 1});
    game.tap("世界樹の小枝");
    game.waitUntil([&game] { return game.reads("まだ完成していません"); });
    game.look("not-finished");
    game.tap("戻る");
    game.step(10);
    EXPECT_FALSE(GameData::getInstance().isFooterLocked());
    EXPECT_EQ(game.asked(kCollect), 0);
    EXPECT_EQ(game.asked("/tutorial/tutorial_mission.php"), 0);
    EXPECT_FALSE(game.sees("完成！"));
    game.tap("returnButton.png");
    game.waitFor(place::kMakeMain);
}

TEST(MakingTest, ASlotThatFinishesOnItsPageCostsNoStone)
{
    WorkshopGame game;
    game.start(place::kSelectMakeSlot);
    game.tap("金のかけら");
    game.tap("時間を短縮する");
    game.skipTime(1200);
    game.tap("使う");
    game.settle();
    EXPECT_EQ(game.asked(kShorten), 0);
    EXPECT_TRUE(game.sees("00:00:00"));
}

TEST(MakingTest, WithoutStonesOrSlotsTheWayLeadsToTheShops)
{
    WorkshopGame game;
    game.record.set("user_data", userData::kPaidStones, 0);
    game.record.set("user_data", userData::kFreeStones, 0);
    game.start(place::kSelectMakeSlot);
    game.tap("金のかけら");
    game.tap("魔王石を買う");
    game.waitFor(place::kStoneBuy);

    game.goTo(place::kSelectMakeSlot);
    game.scrollTo("枠を広げる");
    game.look("slots-locked");
    game.tap("枠を広げる");
    game.waitFor(place::kExtension);
}

TEST(MakingTest, WithoutTheOptionNothingIsArmedAndADueStampFollows)
{
    WorkshopGame game;
    game.record.set("user_setting", setting::kNotifiesWorkshop, 0);
    openSilver(game);
    game.record.set("user_data", userData::kStampKind, 1);
    game.tap("作成");
    game.waitFor(place::kStamp);
    EXPECT_FALSE(game.savedFile("9.dat"));
}

// For example a pack's, when the server's reply to the store was lost.
TEST(MakingTest, GoldThatTheServerHasBookedMeanwhileStays)
{
    WorkshopGame game;
    long gold = game.kGold;
    const auto receive = [&] { game.record.set("user_data", userData::kGold, gold += 10'000); };
    openSilver(game);
    receive();
    game.tap("作成");
    game.waitFor(place::kSelectMakeSlot);
    game.expectGold(gold -= 100);

    receive();
    game.openRefining(13);
    game.refine();
    game.expectGold(gold -= 1000);

    game.goTo(place::kSelectSellType);
    receive();
    game.tap("素材");
    game.tap("鉄のかけら");
    game.tap("売る");
    game.settle();
    game.expectGold(gold += 20);
}
