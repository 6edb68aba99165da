// Skills, styles, guises and extensions, played in the whole game.
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "tests/Classes/Land/RaisingGame.h"

namespace {

void setStones(WholeGame& game, int paid, int free)
{
    game.record.set("user_data", userData::kPaidStones, paid);
    game.record.set("user_data", userData::kFreeStones, free);
}

void changeSkill(RaisingGame& game, const char* shot = "skill-question")
{
    game.tap("iconChangeSpecialItem.png");
    game.look(shot);
    game.tap("決定");
    game.settle();
}

// Opens the confirmation for monster 5 to look like monster 101.
void chooseStyle(RaisingGame& game, const char* shot = "style-list")
{
    game.waitFor(place::kSelectStyle);
    game.step(20);
    game.tapMonster(5);
    game.waitFor(place::kStyleChange);
    game.look(shot);
    game.tap(game.list().content()->toWindow({32, game.list().content()->size().height - 37}));
}

}  // namespace

TEST(SpecialTest, TwoChangesAreFreeTheThirdCostsAStoneAndARefusedOneNothing)
{
    RaisingGame game;
    game.start(place::kSpecial);
    game.look("skill-empty");
    game.tap("composeFrame1.png");
    game.choose(place::kSelectSpecial, 3);
    game.waitFor(place::kSpecial);
    game.look("skill-free");

    changeSkill(game);
    game.tap("次へ");  // the mission board
    game.tap("閉じる");
    changeSkill(game);
    game.step(12);
    game.shot("skill-smoke");
    game.waitUntilGone("smokeEffect.png");
    EXPECT_EQ(game.record.stones(), 370);

    game.server.spoil("/user_monster/special_skill_change.php",
                      {.refusal = {"PARAM_ERROR"}, .times = 1});
    changeSkill(game);
    game.waitFor(popupText("SpecialNotChange"));
    game.tap("戻る");
    game.look("skill-paid");
    changeSkill(game);
    EXPECT_EQ(game.record.stones(), 369);
    game.expectServersBooks();

    game.step(40);
    game.back();
    game.waitFor(place::kMonsterMenu);
    game.step(5);
    EXPECT_EQ(game.sent("/data_mining/forget_num_free.php", "num"), "2");
    EXPECT_EQ(game.sent("/data_mining/forget_num.php", "num"), "1");
    game.expectSameAfterRestart();
}

TEST(SpecialTest, AfterAFreePeriodTheRefusalLeavesTheNewPrice)
{
    RaisingGame game;
    game.world.set("settings/14", {0, "week"}, 2, "{now+10m}");
    game.start(place::kSpecial);
    game.tap("composeFrame1.png");
    game.choose(place::kSelectSpecial, 3);
    game.waitFor(place::kSpecial);
    game.skipTime(1200);
    changeSkill(game, "skill-question-after-free");
    game.waitFor(popupText("SpecialNotChange"));
    game.tap("戻る");
    changeSkill(game, "skill-question-after-free");
    EXPECT_EQ(game.record.stones(), 369);
    game.expectServersBooks();
}

TEST(SpecialTest, WhenTheOperatorEndsAFreePeriodEarlyTheNextChangeCostsAStone)
{
    RaisingGame game;
    game.start(place::kSpecial);
    game.tap("composeFrame1.png");
    game.choose(place::kSelectSpecial, 3);
    game.waitFor(place::kSpecial);
    game.world.clear("settings/14");
    changeSkill(game);
    game.waitFor(popupText("SpecialNotChange"));
    game.tap("戻る");
    changeSkill(game);
    EXPECT_EQ(game.record.stones(), 369);
    game.expectServersBooks();
}

TEST(SpecialTest, AChangeWhoseReplyIsLostShowsEvenIfItTookTheLastStone)
{
    RaisingGame game;
    game.world.clear("settings/14");  // no free changes
    setStones(game, 1, 0);
    game.start(place::kSpecial);
    game.tap("composeFrame1.png");
    game.choose(place::kSelectSpecial, 3);
    game.waitFor(place::kSpecial);
    game.server.spoil("/user_monster/special_skill_change.php", {.cut = true, .times = 1});
    game.tap("iconChangeSpecialItem.png");
    game.tap("決定");
    game.tap(generalText("Retry"));
    game.settle();
    game.look("skill-lost-reply");
    EXPECT_EQ(game.record.stones(), 0);
    EXPECT_FALSE(game.reads(popupText("SpecialNotChange")));
    game.expectServersBooks();
}

TEST(SpecialTest, TheFirstVisitBringsThreeStonesOnce)
{
    RaisingGame game({.tall = true});
    game.record.set("user_data", userData::kSeenLessons, "11");
    game.world.clear("settings/14");
    setStones(game, 0, 0);
    game.start(place::kSpecial);
    game.tap("skipButton.png");
    game.closePages();
    game.tap("次へ");
    game.waitUntilGone("次へ");
    game.step(40);
    game.look("skill-tall");
    EXPECT_TRUE(game.sees("iconChangeSpecialItem.png"));
    EXPECT_EQ(game.record.stones(), 3);
    game.expectServersBooks();

    setStones(game, 0, 0);
    game.start(place::kSpecial);
    game.tap(generalText("BuyStone"));
    game.waitFor(place::kStoneBuy);
}

TEST(StyleChangeTest, AFreeChangePlaysToItsEnd)
{
    RaisingGame game;
    setStones(game, 0, 0);
    game.start(place::kSelectStyle);
    chooseStyle(game, "style-list-free");
    game.look("style-question");
    game.tap("決定");
    game.step(26);
    game.shot("style-light");
    game.waitFor(place::kSelectStyle);
    EXPECT_EQ(game.sent("/user_monster/style_change.php", "free"), "2");
    EXPECT_EQ(game.user().me.freeStyleChanges, 1);
    EXPECT_EQ(game.user().monsters.find(5).styleId, 101u);
    EXPECT_FALSE(GameData::getInstance().isFooterLocked());
    game.expectSameAfterRestart();
}

TEST(StyleChangeTest, ASkippedChangeCostsOneStoneAlsoWhenItIsRetried)
{
    for (const bool isRetried : {false, true}) {
        RaisingGame game({.tall = true});
        game.record.set("user_data", userData::kStyleChangesLeft, 0);
        setStones(game, 1, 0);
        if (isRetried)
            game.server.spoil("/user_monster/style_change.php", {.cut = true, .times = 1});
        game.start(place::kSelectStyle);
        chooseStyle(game);
        game.look("style-question-tall");
        game.tap("決定");
        if (isRetried) game.tap(generalText("Retry"));
        game.step(15);
        game.tap(engine::Vec{160, 200});
        game.waitUntil([&] { return game.place() == place::kSelectStyle; }, 60);
        EXPECT_EQ(game.record.stones(), 0);
        game.expectServersBooks();

        game.user().monsters.setStyleID(5, 0);
        chooseStyle(game);
        game.tap(generalText("BuyStone"));
        game.waitFor(place::kStoneBuy);
    }
}

TEST(DressUpTest, AGuiseIsLookedAtAndPutOn)
{
    for (const bool tall : {false, true}) {
        const std::string height = tall ? "-tall" : "";
        RaisingGame game({.tall = tall});
        game.start(place::kDressUp);
        game.look("dress-list" + height);
        game.hold("収穫祭の魔王");  // the one that is worn
        game.waitFor(place::kAvatarDetail);
        game.look("dress-detail" + height);
        game.back();
        game.tap("いつもの魔王");
        game.look("dress-question" + height);
        game.tap(generalText("Equipment"));
        game.settle();
        EXPECT_EQ(game.record.number("user_chara", chara::kAvatar), 1);
        EXPECT_EQ(game.user().me.avatarId, 1u);
        game.expectSameAfterRestart();
    }
}

TEST(ExtensionTest, ALevelIsPaidOnceAndOpensItsSlot)
{
    RaisingGame game;
    setStones(game, 0, 25 + 30);  // what the two levels cost
    game.start(place::kExtension);
    game.look("extension-list");
    const _MakeSlotData busy = game.user().make.slots()[0];
    game.server.spoil("/user_chara/extension.php",
                      {.refusal = {"PARAM_ERROR", {"busy"}}, .times = 1});
    game.tap(generalText("Forge"));
    game.look("extension-question");
    game.tap("決定");
    game.waitFor(generalText("Retry"));
    game.step(40);
    EXPECT_TRUE(game.sees("smokeEffect.png")) << "the smoke waits for the reply";
    game.tap(generalText("Retry"));
    game.settle();
    game.step(8);
    game.shot("extension-smoke");
    game.waitFor("Lv. 6");
    EXPECT_EQ(game.record.number("user_chara", chara::kWorkshop), 6);
    EXPECT_EQ(game.user().make.slots()[0], busy);
    EXPECT_EQ(game.user().make.slots()[5].recipeId, 0);
    EXPECT_EQ(game.user().make.slots()[6].recipeId, -1);

    game.step(90);  // the sparkles end
    game.tap(generalText("Forge"));
    game.tap("決定");
    game.waitFor("Lv. 7");
    EXPECT_EQ(game.user().make.slots()[6].recipeId, 0);
    game.expectSameAfterRestart();
}

TEST(ExtensionTest, ALevelWhoseReplyIsLostShowsWhatTheServerHasDone)
{
    RaisingGame game;
    game.start(place::kExtension);
    game.server.spoil("/user_chara/extension.php", {.cut = true, .times = 1});
    game.tap(generalText("Forge"));
    game.tap("決定");
    game.tap(generalText("Retry"));
    game.waitFor("Lv. 7");  // once more than the player wanted: the server can't tell
    game.expectSameAfterRestart();
}

TEST(ExtensionTest, TheLastLevelAndOneWithoutARowCantBeRaisedAndNoStonesLeadToTheShop)
{
    RaisingGame game({.tall = true});
    game.world.set("define", "USER_CHARA_MONSTER_LV_MAX", 20);
    game.record.set("user_chara", chara::kMonsterBox, 20);
    game.record.set("user_chara", chara::kWorkshop, 0);
    game.world.change("levels/2", [](standin::Table& gauge) { gauge.resize(6); });
    setStones(game, 0, 0);
    game.start(place::kExtension);
    game.look("extension-tall");
    EXPECT_EQ(game.sees("MAX"), 3);
    game.tap(generalText("MonsterBoxExtend"));
    game.step(10);
    EXPECT_FALSE(game.sees(generalText("Cancel")));
    game.tap(generalText("Shorten"));
    game.tap(generalText("BuyStone"));
    game.waitFor(place::kStoneBuy);
}
