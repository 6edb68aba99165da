#include <gtest/gtest.h>

#include <algorithm>

#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/Classes/Market/SummonGame.h"

// The market's menu and its shops, played on a short and on a tall screen.

namespace {

constexpr unsigned kDrop = 200101;  // recovers the action points

constexpr char kSettlement[] = "/settlement/google_play/settlement.php";
constexpr char kBonus[] = "/user_stone_buy_bonus/update.php";
constexpr char kPurchase[] = "/shop/purchase.php";
constexpr char kSoulList[] = "/soul_shop/soul_shop_list.php";
constexpr char kPointTrade[] = "/user_gacha_point/conf_trade.php";

UserData& user()
{
    return UserData::getInstance();
}

class ShopTest : public testing::TestWithParam<bool>
{
protected:
    void shot(const std::string& name)
    {
        game.step(10);
        game.shot(name + (GetParam() ? "-tall" : ""));
    }
    // Waits for the popup with that button, and presses it.
    void answer(const std::string& button, const std::string& shotName = {})
    {
        game.waitFor(button);
        if (!shotName.empty()) shot(shotName);
        game.tap(button);
    }
    void close(const std::string& shotName = {})
    {
        answer("閉じる", shotName);
        game.waitUntilGone("閉じる");
        game.settle();
    }
    std::string newestMonster() const { return game.record.rows("monsters").back()[2]; }

    SummonGame game{{.tall = GetParam()}};
};

INSTANTIATE_TEST_SUITE_P(Heights, ShopTest, testing::Bool());

// --- The menu

TEST_P(ShopTest, RecoversWithAnItemAndKeepsTheMakingsNotification)
{
    game.start(place::kMarketMenu);
    game.step(130);
    shot("menu");
    DatFileUtil::writeMakeNotify({{"make0", game.now() + 600}});
    const long drops = game.record.items(kDrop);
    const std::size_t armedBefore = game.javaCalls("setStatusNotification").size();

    game.tap("行動値回復");
    answer("決定", "heal");
    game.settle();
    EXPECT_EQ(user().me.actionPoints, 166);
    EXPECT_EQ(game.record.actionPoints(), 166);
    EXPECT_EQ(game.record.items(kDrop), drops - 1);
    game.expectServersBooks();
    const std::vector<std::string> armed = game.javaCalls("setStatusNotification");
    ASSERT_EQ(armed.size(), armedBefore + 1);
    EXPECT_TRUE(armed.back().ends_with("アイテムの作成が完了しました"));

    game.tap("行動値回復");
    game.tap("決定");
    close("heal-full");
    EXPECT_EQ(game.asked("/user_data/use_heal_actpt_item.php"), 1);
}

TEST_P(ShopTest, ARecoveryWhoseReplyIsLostShowsWhatTheServerHasTaken)
{
    game.start(place::kMarketMenu);
    game.server.spoil("/user_data/use_heal_actpt_item.php", {.cut = true, .times = 1});
    game.tap("行動値回復");
    answer("決定", "heal-lost-reply");
    game.tap(generalText("Retry"));
    game.settle();
    EXPECT_EQ(user().me.actionPoints, game.record.actionPoints());
    EXPECT_EQ(user().items.getItemNum(kDrop), game.record.items(kDrop));
    game.expectServersBooks();
}

TEST_P(ShopTest, WithoutMeansOnlyAFreeRecoveryCanBeDecided)
{
    game.record.set("user_data", userData::kPaidStones, 0);
    game.record.set("user_data", userData::kFreeStones, 0);
    game.record.remove("items", {standin::kKey, kDrop});
    game.start(place::kMarketMenu);
    game.tap("行動値回復");
    game.waitFor("決定");
    game.step(10);
    game.tap(game.find("決定"));
    game.settle();
    EXPECT_EQ(game.asked("/user_data/use_heal_actpt_item.php"), 0);

    game.world.set("settings/17", {0, "morning"}, 2, "{today 13:00}");
    game.start(place::kMarketMenu);
    EXPECT_TRUE(game.sees("gachaFree.png"));
    shot("menu-free");
    game.tap("行動値回復");
    answer("決定", "heal-free");
    game.settle();
    EXPECT_EQ(user().me.actionPoints, 166);
    EXPECT_FALSE(game.sees("gachaFree.png"));
}

TEST_P(ShopTest, WhenAFreePeriodBeginsOrEndsMeanwhileTheQuestionIsPutAgain)
{
    constexpr char kHeal[] = "/user_data/use_heal_actpt_item.php";
    game.record.remove("items", {standin::kKey, kDrop});
    game.world.set("settings/17", {0, "morning"}, 1, "{now+5m}");
    game.world.set("settings/17", {0, "morning"}, 2, "{now+20m}");
    game.start(place::kMarketMenu);
    game.tap("行動値回復");
    game.waitFor("決定");
    EXPECT_FALSE(game.sees("0"));
    game.skipTime(600);
    game.tap("決定");
    game.waitFor("0");
    shot("heal-free-meanwhile");
    game.skipTime(900);
    game.tap("決定");
    game.waitUntilGone("0");
    EXPECT_EQ(game.asked(kHeal), 0);
    game.tap("決定");
    game.settle();
    EXPECT_EQ(game.sent(kHeal, "set_free_setting"), "-1");
    game.expectServersBooks();
}

TEST_P(ShopTest, AFreeRecoveryThatTheOperatorHasEndedEarlyIsAskedForAnew)
{
    constexpr char kHeal[] = "/user_data/use_heal_actpt_item.php";
    game.world.set("settings/17", {0, "morning"}, 2, "{today 13:00}");
    game.start(place::kMarketMenu);
    const long drops = game.record.items(kDrop);
    game.tap("行動値回復");
    game.waitFor("決定");
    game.world.clear("settings/17");
    game.tap("決定");
    game.settle();
    EXPECT_EQ(game.asked(kHeal), 0);
    EXPECT_EQ(game.record.items(kDrop), drops);
    answer("決定", "heal-no-longer-free");
    game.settle();
    EXPECT_EQ(game.record.items(kDrop), drops - 1);
    EXPECT_EQ(user().items.getItemNum(kDrop), drops - 1);
}

TEST_P(ShopTest, TheLastLessonEndsTheTutorial)
{
    game.record.set("user_data", userData::kTutorialStep, 6);
    game.record.set("user_data", userData::kBeginnerFlags, 0);
    game.record.remove("titles", {standin::kKey, 1});
    game.start(place::kMarketMenu);
    game.step(60);
    shot("lesson");
    game.tap("skipButton.png");
    game.step(20);
    while (!game.sees("閉じる")) {
        game.tap("次へ");
        game.step(20);
    }
    close();
    answer("次へ", "lesson-title");
    answer("次へ", "lesson-end");
    game.waitUntil([] { return GameData::getInstance().requested == place::kTutorialEnd; });
    EXPECT_EQ(game.record.number("user_data", userData::kTutorialStep), 7);
    EXPECT_TRUE(user().tutorial.isDone());
    EXPECT_TRUE(game.record.has("titles", {standin::kKey, 1}));
    EXPECT_EQ(game.asked("/tutorial/biginner.php"), 1);
}

// --- Stones and packs

TEST_P(ShopTest, StonesBringTheirBonusByMailAndTheFirstPurchaseAMonster)
{
    game.start(place::kMarketMenu);
    game.tap("魔王石を\n買う");
    game.waitFor(place::kStoneBuy);
    shot("stones");
    EXPECT_TRUE(game.sees("+4個！"));
    const std::size_t mails = game.record.rows("mails").size();

    game.tap("24個");
    game.waitFor("次へ");
    EXPECT_TRUE(game.sees("24") && game.sees("4"));
    answer("次へ", "bonus");
    game.waitFor("いたずら小鬼");
    close("first-bonus");

    EXPECT_EQ(game.javaCalls("sendBuyRequest"), std::vector<std::string>{"4"});
    EXPECT_EQ(user().me.paidStones, 74);
    EXPECT_EQ(newestMonster(), "141");
    game.expectServersBooks();
    EXPECT_EQ(game.record.rows("mails").size(), mails + 1);
    EXPECT_EQ(game.record.rows("mails").front()[7], "4");
    EXPECT_EQ(user().mail.records().size(), mails + 1);
    EXPECT_TRUE(game.sees("+5個！"));
    EXPECT_EQ(GameData::getInstance().bonusProduct, 0);

    game.goTo(place::kPaymentRecord);
    const std::string bought = generalText("PaymentRecordBuy");
    EXPECT_EQ(game.nearest("74個", bought).y, game.find(bought).y)
        << "not in the row of paid stones";
}

TEST_P(ShopTest, APurchaseWithoutBonusOrWithoutSaleShowsNothing)
{
    game.start(place::kStoneBuy);
    game.server.spoil(kSettlement, {.refusal = {"PARAM_ERROR"}, .times = 1});
    for (const int stones : {370, 374}) {
        game.tap("4個");
        game.step(20);
        EXPECT_EQ(user().me.stones(), stones);
    }
    game.expectServersBooks();
    EXPECT_EQ(game.asked(kBonus), 0);
    EXPECT_EQ(GameData::getInstance().bonusProduct, 0);
}

TEST_P(ShopTest, TheBeginnersBonusComesOnceAndSurvivesARefusal)
{
    game.record.set("user_data", userData::kBeginnerSince, "{now-30m}");
    game.record.change("stone_bonus", [](standin::Table& bonus) { bonus[1][0] = "1"; });
    game.world.set("settings/9", {0, "all"}, 3, "{now-1h}");
    game.start(place::kStoneBuy);
    shot("stones-beginner");
    EXPECT_TRUE(game.sees("あと167時間"));

    game.server.spoil(kBonus, {.refusal = {"PARAM_ERROR"}, .times = 1});
    game.tap("1個");
    game.tap("もう一度");
    game.waitFor("10");
    close();
    EXPECT_EQ(game.record.rows("mails").front()[7], "10");
    EXPECT_FALSE(game.sees("battleButtonAce.png"));
    game.expectServersBooks();
}

TEST_P(ShopTest, APackIsBoughtOnceWithAllItsContents)
{
    game.record.set("user_data", userData::kBeginnerFlags, 11);
    game.world.clear("campaigns");
    game.world.add("campaigns", {13, "resource/campaign/stones.png", "0_0_0_0_1_0_0", 0});
    game.world.set("packs", {0, 1}, standin::pack::kWeapon, 10006);
    game.world.set("packs", {0, 1}, standin::pack::kAvatar, 4);
    game.start(place::kMarketMenu);
    game.tap("お得な\nパック");
    game.waitFor(place::kStoneBuy);
    shot("packs");
    EXPECT_FALSE(game.sees("魔王の宝箱"));

    game.tap("CampaignBanner_0.png");
    game.tap("campaignMultiplyCross.png");
    game.tap("旅立ちの包み");
    answer("キャンセル", "pack-page");
    EXPECT_TRUE(game.javaCalls("sendBuyRequest").empty());
    game.server.spoil(kSettlement, {.refusal = {"PARAM_ERROR"}, .times = 1});
    for (int attempt = 0; attempt < 2; ++attempt) {
        game.tap("旅立ちの包み");
        game.waitFor("購入へすすむ");
        game.settle();
        game.tap(engine::Vec{169, 28});  // its left edge, beside the other button
        game.step(20);
    }
    game.waitFor("「旅立ちの包み」を購入しました！");
    answer("戻る", "pack-end");
    game.waitFor(place::kMarketMenu);

    EXPECT_EQ(user().me.gold, 1'260'000);
    game.expectServersBooks();
    EXPECT_EQ(user().me.extension(ExtensionKind::MonsterBox), 22);
    EXPECT_EQ(game.record.number("user_chara", chara::kMonsterBox), 22);
    EXPECT_EQ(game.record.text("user_data", userData::kBeginnerFlags), "111");
    game.step(20);
    game.tap(game.find("お得な\nパック"));
    game.step(5);
    EXPECT_EQ(game.place(), place::kMarketMenu);
    EXPECT_EQ(game.heard("se03.wav"), 5);  // the menu's button once, and the rows
}

TEST_P(ShopTest, APackThatTheStoreReportsLateBringsItsContents)
{
    game.start(place::kStoneBuy);
    const std::string form =
        "own_id=" + std::to_string(user().me.ownId) + "&os_type=2&product=7&order=late";
    ASSERT_TRUE(game.server.ask(kSettlement, form, game.now()));
    user().appPacks.add(1, game.now());
    game.waitFor("「旅立ちの包み」を購入しました！");
    EXPECT_EQ(user().monsters.records().size(), game.record.rows("monsters").size());
    EXPECT_EQ(user().me.extension(ExtensionKind::MonsterBox), 22);
}

TEST_P(ShopTest, APackOrAPointTradeThatHasEndedMeanwhileCostsNothing)
{
    game.world.set("packs", {0, 1}, 4, "{now+1h}");
    game.start(place::kMarketMenu);
    game.tap("お得な\nパック");
    game.tap("旅立ちの包み");
    game.waitFor("購入へすすむ");
    game.skipTime(3700);
    game.tap("購入へすすむ");
    close("pack-ended");
    game.waitFor(place::kMarketMenu);
    EXPECT_TRUE(game.javaCalls("sendBuyRequest").empty());

    game.start(place::kGachaPointTrade);
    game.tap("小鬼の隊長");
    game.world.set("summon-points", {0, 1}, 4, "{now-1h}");
    game.tap("交換する");
    close("points-ended");
    game.waitFor(place::kSummonMonsterCatalog);
    game.expectServersBooks();
}

// --- The special shop

TEST_P(ShopTest, ASoldOutOfferLeavesTheList)
{
    game.start(place::kSpecialItemBuy);
    shot("special");
    game.pick("影の市場の通行証");
    answer("購入する", "special-check");
    game.waitFor("閉じる");
    const std::string after = std::to_string(game.record.items(200302));
    EXPECT_TRUE(game.reads(" → " + after));
    close("special-finish");
    EXPECT_EQ(user().me.gold, 1'242'000);
    game.expectServersBooks();

    game.pick("ゴールドの袋\n2個セット");
    EXPECT_FALSE(game.sees("影の市場の通行証"));
    game.tap("購入する");
    close("special-gold");
    shot("special-end");
    EXPECT_EQ(game.sent(kPurchase, "sale_flg"), "1");
    EXPECT_EQ(user().me.gold, 1'302'000);
    game.expectServersBooks();
}

TEST_P(ShopTest, AnEndedOfferCostsNothingAndTheListIsLoadedOnceAVisit)
{
    const std::string counts = "/user_shop/get_buy_num.php";
    game.start(place::kSpecialItemBuy);
    game.world.set("master/17", {0, 1}, 9, "{now-1h}");
    game.tap("元気のしずく");
    game.tap("購入する");
    close("special-ended");
    EXPECT_FALSE(game.sees("元気のしずく"));
    EXPECT_EQ(user().me.stones(), 370);
    EXPECT_EQ(game.asked(counts), 2);

    game.tap("returnButton.png");
    game.tap("とくべつな品\nを買う");
    game.waitFor(place::kSpecialItemBuy);
    shot("special-greeted");
    EXPECT_EQ(game.asked(counts), 2);
    game.goTo(place::kHome);
    game.goTo(place::kSpecialItemBuy);
    EXPECT_EQ(game.asked(counts), 3);
}

TEST_P(ShopTest, OffersThatAreTooDearOrTooMuchSayWhy)
{
    game.world.set("define", "USER_DATA_GAME_MONEY_MAX", 61'999);
    game.record.set("user_data", userData::kGold, 2000);
    game.start(place::kSpecialItemBuy);
    game.pick("ふっかつの羽");
    game.waitFor("ゴールドが足りません");
    close("special-dear");
    game.pick("ゴールドの袋\n2個セット");
    game.waitFor("これ以上は持てません");
    close();
    EXPECT_EQ(game.asked(kPurchase), 0);
}

TEST_P(ShopTest, ARefusedPurchaseIsBookedOnceAfterRetry)
{
    game.start(place::kSpecialItemBuy);
    game.server.spoil(kPurchase, {.refusal = {"PARAM_ERROR"}, .times = 1});
    game.pick("ふっかつの羽");
    game.tap("購入する");
    game.tap("もう一度");
    close();
    EXPECT_EQ(user().shop.getBuyNum(4), 3);
    EXPECT_EQ(user().me.gold, 1'235'000);
}

// --- The soul shop

TEST_P(ShopTest, SoulsBuyAMonsterAndDearerRowsAreMasked)
{
    game.start(place::kSoulTrade);
    shot("souls");
    game.pick("まいごの騎士");
    game.waitFor("残り3個交換可能!!");
    answer("交換する", "souls-check");
    close("souls-finish");
    shot("souls-after");
    EXPECT_EQ(user().me.souls, 80);
    EXPECT_TRUE(game.sees("80"));
    EXPECT_EQ(user().soulShop.getTradeNum(7), 1);
    EXPECT_EQ(newestMonster(), "301");
    game.expectServersBooks();
    EXPECT_GE(game.sees("cellMask.png"), 3);
    game.pick("まいごの騎士");
    game.waitFor("ソウルが足りません");
    close();

    game.tap("returnButton.png");
    game.waitFor(place::kMarketMenu);
    EXPECT_FALSE(game.reads("所持ソウル"));
}

TEST_P(ShopTest, ATitleOrAGuiseThatThePlayerHasCostsNoSouls)
{
    game.record.add("titles", {0, 4002});
    game.record.add("avatars", {4});
    game.record.set("user_data", userData::kSouls, 600);
    game.start(place::kSoulTrade);
    for (const char* owned : {"称号「たましいの友」", "昼ねの魔王"}) {
        game.pick(owned);
        game.waitFor("これ以上は持てません");
        close();
    }
}

// Retry repeats a purchase that the server has made already.
TEST_P(ShopTest, APurchaseThatCountsTwiceAfterALostReplyMayBeTheLast)
{
    game.world.set("soul-shop", {0, 4}, 7, 3);  // of which one is taken
    game.world.set("master/17", {0, 5}, 16, 2);
    game.start();
    const struct
    {
        Place shop;
        const char* script;
        const char* offer;
        const char* button;
    } cases[] = {
        {place::kSoulTrade, "/soul_shop/soul_trade.php", "魔鉱石", "交換する"},
        {place::kSpecialItemBuy, "/shop/purchase.php", "黄金の蔵のかぎ", "購入する"},
    };
    for (const auto& [shop, script, offer, button] : cases) {
        game.goTo(shop);
        game.server.spoil(script, {.cut = true, .times = 1});
        game.pick(offer);
        game.tap(button);
        game.tap(generalText("Retry"));
        close();
        EXPECT_FALSE(game.sees(offer)) << game.texts();
        game.expectServersBooks();
    }
}

// The shop numbers its kinds itself.
TEST_P(ShopTest, SoulsBuyTheSameThingWhateverNumbersTheServersDefinesHave)
{
    game.world.set("define", "USER_MAIL_DISTRIBUTION_TYPE_ITEM", 6);
    game.world.set("define", "USER_MAIL_DISTRIBUTION_TYPE_MONSTER", 8);
    game.record.set("items", {standin::kKey, kDrop}, 2, 998);
    game.start(place::kSoulTrade);
    game.pick("まいごの騎士");
    game.tap("交換する");
    close();
    EXPECT_EQ(newestMonster(), "301");
    game.expectServersBooks();

    game.record.set("user_data", userData::kSouls, 480);
    game.goTo(place::kHome);
    game.goTo(place::kSoulTrade);
    game.pick("元気のしずく 3個");
    game.waitFor("これ以上は持てません");
    close();
}

TEST_P(ShopTest, AnEndedSoulOfferStaysListedUntilTheRefresh)
{
    game.start(place::kSoulTrade);
    game.goTo(place::kHome);
    game.goTo(place::kSoulTrade);
    game.world.remove("soul-shop", {0, 1});
    game.tap("ゴールド 5000");
    game.tap("交換する");
    close();
    EXPECT_TRUE(game.sees("ゴールド 5000"));
    EXPECT_EQ(game.asked(kSoulList), 1);
    game.expectServersBooks();

    game.tap("更新");
    game.settle();
    EXPECT_FALSE(game.sees("ゴールド 5000"));
    EXPECT_TRUE(game.sees("魔王石"));
}

// --- The point trade

TEST_P(ShopTest, AMonsterIsTradedWithTheAnimationAndAnItemWithout)
{
    game.record.set("user_data", userData::kSeenLessons, 110111);
    game.record.set("summon_points", {0, 1}, 3, 0);
    game.offerList();
    game.enter(place::kSummonMonster);
    game.pick("ポイント交換");
    answer("skipButton.png", "trade-talk");
    game.step(20);
    shot("trade");

    game.pick("寝がえった騎士団長");
    game.waitFor("使いきりました");
    close("trade-refused");
    game.pick("夜ふけの灯");
    answer("交換する", "trade-check");
    game.pressStart();
    close("trade-result");
    EXPECT_EQ(newestMonster(), "184");
    EXPECT_TRUE(game.sees("あと 2 回"));

    game.pick("元気のしずく");
    game.tap("交換する");
    game.settle();
    game.step(30);
    shot("trade-after");
    EXPECT_FALSE(game.sees("召喚する！"));
    EXPECT_TRUE(game.sees("110") && game.sees("あと 4 回"));
    EXPECT_EQ(game.record.number("summon_points", {0, 1}, 1), 110);
    game.expectServersBooks();

    game.tap("returnButton.png");
    game.waitFor(place::kSummonMonster);
    EXPECT_FALSE(game.sees("goldFrame.png"));
    game.start(place::kGachaPointTrade);
    EXPECT_FALSE(game.sees("skipButton.png"));
    EXPECT_FALSE(user().gachaPoints.isNew());
}

TEST_P(ShopTest, ATradeForAMonsterThatIsNewerThanTheLaunchShowsIt)
{
    game.offerList();
    game.enter(place::kSummonMonster);
    game.addNewMonster();
    game.world.set("summon-trades", {0, 1}, 2, "9104");
    game.pick("ポイント交換");
    game.waitFor(SummonGame::kNewIcon);
}

TEST_P(ShopTest, ANewRoundOfPointsLosesItsMarkWithTheFirstVisit)
{
    game.offerList();
    game.record.clear("summon_points");  // the player knows the trade from an earlier round
    game.enter(place::kSummonMonster);
    EXPECT_TRUE(game.sees("new.png"));
    game.pick("ポイント交換");
    game.waitFor(place::kGachaPointTrade);
    game.tap("returnButton.png");
    game.waitFor(place::kSummonMonster);
    EXPECT_TRUE(game.sees("ポイント交換"));  // still in sight
    EXPECT_FALSE(game.sees("new.png"));
    game.goTo(place::kHome);
    game.reenter(place::kSummonMonster);
    EXPECT_FALSE(game.sees("new.png"));
}

TEST_P(ShopTest, MoneyIsTradedByTheAmountAndAFullItemNotAtAll)
{
    game.world.set("summon-points", {0, 1}, 2, "{now-1h}");  // only the trade goes on
    game.world.clear("summon-trades");
    game.world.add("summon-trades", {1, "{USER_MAIL_DISTRIBUTION_TYPE_REAL_MONEY}", 7, 30, 0});
    game.world.add("summon-trades", {2, "{USER_MAIL_DISTRIBUTION_TYPE_ITEM}", kDrop, 30, 0});
    game.world.add("summon-trades", {3, "{USER_MAIL_DISTRIBUTION_TYPE_GOLD}", 9999, 30, 0});
    game.record.set("items", {standin::kKey, kDrop}, 2, 999);
    game.record.set("user_data", userData::kGold, 999'990'001);
    game.start(place::kGachaPointTrade);
    game.pick("元気のしずく");
    game.waitFor("これ以上は持てません");
    close("trade-full");
    game.pick("9,999ゴールド");
    game.waitFor("これ以上は持てません");
    close();
    game.pick("魔王石 7個");
    answer("交換する", "trade-stones");
    game.settle();
    EXPECT_EQ(game.record.stones(), 377);
    EXPECT_EQ(user().gachaPoints.points(), 310);
    game.expectServersBooks();
}

TEST_P(ShopTest, TheTradeGoesOnAfterAShortReplyAndAfterReturnFromTheResult)
{
    game.start(place::kGachaPointTrade);
    game.server.spoil(kPointTrade, {.body = "1", .times = 1});
    game.tap("小鬼の隊長");
    game.tap("交換する");
    game.settle();
    EXPECT_EQ(user().gachaPoints.points(), 340);

    game.tap("小鬼の隊長");
    game.draw("交換する");
    game.tap("returnButton.png");
    game.step(30);
    EXPECT_EQ(game.place(), place::kGachaPointTrade);
    EXPECT_TRUE(game.sees("240"));
    EXPECT_FALSE(GameData::getInstance().isFooterLocked());
}

TEST_P(ShopTest, ATradeShowsWhatHasComeInsteadOfTheOldReward)
{
    game.start(place::kGachaPointTrade);
    const long drops = game.record.items(kDrop);
    game.tap("小鬼の隊長");
    game.waitFor("交換する");
    game.world.set("summon-trades", {0, 1}, 1, "{USER_MAIL_DISTRIBUTION_TYPE_ITEM}");
    game.world.set("summon-trades", {0, 1}, 2, kDrop);
    game.tap("交換する");
    game.settle();
    EXPECT_EQ(game.record.items(kDrop), drops + 1);
    EXPECT_EQ(user().items.getItemNum(kDrop), drops + 1);
}

TEST_P(ShopTest, ATradeWhoseReplyIsLostMayHaveTakenTheLastPoints)
{
    game.record.set("summon_points", {0, 1}, 1, 30);
    game.start(place::kGachaPointTrade);
    game.server.spoil(kPointTrade, {.cut = true, .times = 1});
    game.pick("元気のしずく");
    game.tap("交換する");
    game.tap(generalText("Retry"));
    game.settle();
    EXPECT_FALSE(game.sees(generalText("Retry")));
    EXPECT_EQ(user().gachaPoints.points(), 0);
    game.expectServersBooks();
}

TEST_P(ShopTest, AClosedTradeLeadsBackToTheSummons)
{
    game.world.clear("summon-points");
    game.start();
    GameData::getInstance().requestScene(place::kGachaPointTrade);
    game.waitFor(place::kSummonMonster);
    EXPECT_EQ(game.asked("/gacha/get_tradelist.php"), 0);
}

}  // namespace
