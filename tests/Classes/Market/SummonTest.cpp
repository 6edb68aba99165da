#include <gtest/gtest.h>

#include <algorithm>

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/Classes/Market/SummonGame.h"

// From the summon's loading screen to the result page and back, in the list and in the catalogue.

namespace {

constexpr unsigned kAnyTicket = 200201, kSweetsTicket = 200203;

const _UserBaseData& me()
{
    return UserData::getInstance().me;
}

std::size_t ownedMonsters()
{
    return UserData::getInstance().monsters.records().size();
}

// The parameter: the catalogue on a tall screen, or else the list on a short one.
class SummonTest : public testing::TestWithParam<bool>
{
protected:
    SummonTest()
    {
        if (!isCatalogue()) game.offerList();
    }

    static bool isCatalogue() { return GetParam(); }
    static Place entry()
    {
        return isCatalogue() ? place::kSummonMonsterCatalog : place::kSummonMonster;
    }
    void choose(const std::string& summon)
    {
        while (isCatalogue() && !game.sees(summon)) {
            game.flickToNextPage();
        }
        game.tap(summon);
        game.waitFor("キャンセル");
    }
    void shot(const std::string& name)
    {
        game.step(10);
        game.shot((isCatalogue() ? "catalogue-" : "list-") + name);
    }

    SummonGame game{{.tall = isCatalogue()}};
};

INSTANTIATE_TEST_SUITE_P(, SummonTest, testing::Bool(),
                         [](const auto& info) { return info.param ? "Catalogue" : "List"; });

}  // namespace

TEST_P(SummonTest, TheFirstGoldSummonIsFreeAndTenCostFiftyThousand)
{
    game.enter(entry());
    game.step(130);
    shot("entry");
    choose("ゴールド召喚");
    shot("gold-free");
    EXPECT_FALSE(game.sees("10回召喚"));
    game.draw("1回召喚");
    shot("result");
    EXPECT_EQ(me().gold, 1'250'000);
    game.tap("閉じる");
    game.waitFor(entry());
    EXPECT_FALSE(game.sees("キャンセル"));

    choose("ゴールド召喚");
    shot("gold");
    EXPECT_TRUE(game.sees("50,000"));
    EXPECT_FALSE(game.sees("gachaFree.png"));
    game.draw("10回召喚");
    EXPECT_EQ(game.icons(), 10);
    EXPECT_EQ(me().gold, 1'200'000);
    EXPECT_EQ(game.record.gold(), 1'200'000);
}

TEST_P(SummonTest, ATicketGoesBeforeStonesAndElevenCostThirtyNine)
{
    game.enter(entry());
    const std::size_t owned = ownedMonsters();
    choose("魔王石召喚");
    shot("stone");
    game.draw("チケットで召喚");
    EXPECT_EQ(game.sent(SummonGame::kDraw, "ticket_id"), std::to_string(kAnyTicket));
    EXPECT_EQ(game.record.items(kAnyTicket), 0);
    EXPECT_EQ(me().stones(), 370);

    game.tap("もう一回");
    game.waitFor("1回召喚");
    shot("stone-again");
    EXPECT_TRUE(game.sees("4"));
    game.tap("キャンセル");
    game.waitUntilGone("キャンセル");

    game.settle();
    while (game.sees("閉じる")) {  // the new monster may have opened a quest
        game.tap("閉じる");
        game.step(10);
    }
    choose("魔王石召喚");
    game.draw("11回召喚");
    shot("eleven");
    EXPECT_EQ(game.icons(), 11);
    EXPECT_EQ(me().stones(), 331);
    EXPECT_EQ(game.record.stones(), 331);
    EXPECT_EQ(ownedMonsters(), owned + 12);
    EXPECT_EQ(game.record.number("summon_points", 1), 340 + 120);
}

TEST_P(SummonTest, AMonsterThatIsNewerThanTheLaunchIsShown)
{
    game.record.set("user_data", userData::kBeginnerFlags, 0);
    game.start(place::kLandMenu);  // loads the land's tables
    game.reenter(entry());
    game.addNewMonster();
    game.world.clear("master/13");  // only the new monster can evolve
    game.world.add("master/13", {99, 9104, 105, "0:0", "0:0", "0:0", "0:0", "0:0", 100, 0, 0, 0});
    game.offerOnly("9104:1");
    choose("魔王石召喚");
    game.draw("チケットで召喚");
    EXPECT_TRUE(game.sees(SummonGame::kNewIcon));
    EXPECT_TRUE(UserData::getInstance().tutorial.biginnerFlg[TutorialData::SuperRareDrawn]);
    game.goTo(place::kSelectEvol);
    EXPECT_TRUE(game.sees(SummonGame::kNewIcon)) << "its evolution hasn't come with it";
    game.takeMissing();  // its other pictures
}

TEST_P(SummonTest, AgainOffersTheSameCollaborationAndTheFooterLeavesACleanStage)
{
    game.enter(entry());
    choose("お菓子の国召喚");
    shot("collabo");
    game.draw("10回召喚");
    EXPECT_EQ(game.sent(SummonGame::kDraw, "collabo_index"), "1");
    EXPECT_EQ(me().stones(), 370 - 34);

    game.tap("もう一回");
    game.waitFor("10回召喚");
    EXPECT_FALSE(game.sees("チケットで召喚"));
    if (isCatalogue()) EXPECT_FALSE(game.sees("魔王石召喚"));
    game.draw("10回召喚");
    EXPECT_EQ(game.sent(SummonGame::kDraw, "gacha_id"), "6");
    EXPECT_EQ(game.record.stones(), me().stones());
    EXPECT_EQ(game.record.items(kSweetsTicket), 1);

    game.reenter(entry());  // the stage is not cleared within an area
    EXPECT_FALSE(game.sees("circleBlack.png"));
    EXPECT_LE(ViewAnime::getInstance()->characters().size(), 2u);
}

TEST_P(SummonTest, ADrawSendsTheSlotOfTheCollaborationLastOpenedOnItsScreen)
{
    game.offerOnly("101:1");
    game.enter(entry());
    choose("お菓子の国召喚");
    game.tap("キャンセル");
    game.waitUntilGone("キャンセル");
    for (const char* slot : {"1", "0"}) {
        choose("魔王石召喚");
        game.draw("11回召喚");
        EXPECT_EQ(game.sent(SummonGame::kDraw, "collabo_index"), slot);
        game.tap("returnButton.png");
        game.waitFor(entry());
    }
    EXPECT_EQ(me().stones(), game.record.stones());
}

TEST_P(SummonTest, TooFewStonesLeadToTheShop)
{
    game.record.set("user_data", userData::kPaidStones, 0);
    game.record.set("user_data", userData::kFreeStones, 38);
    game.enter(entry());
    choose("魔王石召喚");
    game.tap("11回召喚");
    game.waitFor(place::kStoneBuy);
    EXPECT_TRUE(game.sees("130個"));
    EXPECT_EQ(game.asked(SummonGame::kDraw), 0);
}

TEST_P(SummonTest, AnElevenPullThatHasEndedMeanwhileIsNotDrawn)
{
    game.enter(entry());
    choose("魔王石召喚");
    game.world.set("settings/4", {0, "stones"}, 8, "{now-1h}");
    game.tap("11回召喚");
    game.waitFor("閉じる");
    shot("ended");
    EXPECT_TRUE(game.reads("11回召喚の期間は"));
    game.tap("閉じる");
    game.waitUntilGone("閉じる");
    EXPECT_EQ(game.asked(SummonGame::kDraw), 0);
    choose("魔王石召喚");
    EXPECT_TRUE(game.sees("10回召喚"));
}

TEST_P(SummonTest, ACollaborationThatHasEndedMeanwhileIsNotDrawn)
{
    game.world.set("settings/7", {0, "sweets"}, 2, "{now+1h}");
    game.enter(entry());
    choose("お菓子の国召喚");
    game.skipTime(3700);
    game.tap("チケットで召喚");
    game.tap("閉じる");
    game.waitFor(entry());
    EXPECT_FALSE(game.sees("お菓子の国召喚"));
    EXPECT_EQ(game.asked(SummonGame::kDraw), 0);
}

TEST_P(SummonTest, WhenADiscountOrABadgeHasEndedMeanwhileTheQuestionIsPutAgain)
{
    game.enter(entry());
    choose("魔王石召喚");
    EXPECT_TRUE(game.sees("39"));
    game.world.set("settings/8", {0, "stones"}, 2, "{now-1h}");
    game.tap("11回召喚");
    game.waitFor("49");
    shot("dearer");
    EXPECT_TRUE(game.sees("gachaSRDecision.png"));
    game.world.set("settings/4", {0, "stones"}, 4, "{now-1h}");
    game.tap("11回召喚");
    game.waitUntilGone("gachaSRDecision.png");
    EXPECT_EQ(game.asked(SummonGame::kDraw), 0);
    game.draw("11回召喚");
    EXPECT_EQ(me().stones(), 370 - 49);
    EXPECT_EQ(game.record.stones(), me().stones());
}

TEST_P(SummonTest, ADiscountThatBeginsDuringPlayIsNoFreeSummon)
{
    const standin::Table discounts = game.world.rows("settings/8");
    game.world.change("settings/8", [](standin::Table& rows) { rows = {rows.back()}; });
    game.enter(entry());
    choose("魔王石召喚");
    game.world.change("settings/8", [&](standin::Table& rows) { rows = discounts; });
    game.draw("チケットで召喚");
    game.tap("returnButton.png");
    game.waitFor(entry());
    choose("魔王石召喚");
    EXPECT_TRUE(game.sees("49"));
    game.tap("11回召喚");
    game.waitFor("39");
    game.draw("11回召喚");
    EXPECT_EQ(me().stones(), 370 - 39);
    EXPECT_EQ(game.record.stones(), me().stones());
}

TEST_P(SummonTest, BetterOddsArePromisedUntilTheyEnd)
{
    game.world.set("summon-odds", {0, "stones"}, 3, "{now+1h}");
    game.enter(entry());
    const int promises = game.sees("gachaSR3.png");
    game.skipTime(3700);
    game.step(40);
    EXPECT_EQ(game.sees("gachaSR3.png"), promises - 1);
}

TEST_P(SummonTest, WhenAPackHasRunOutMeanwhileTheQuestionIsPutAgain)
{
    game.world.set("packs", {0, 1}, 16, 3);  // stones off a summon
    game.record.change("packs", [](standin::Table& packs) { packs = {{"1", "{now-167h}"}}; });
    game.record.clear("items");  // no tickets
    game.enter(entry());
    choose("魔王石召喚");
    EXPECT_TRUE(game.sees("2"));
    game.skipTime(3700);
    game.tap("1回召喚");
    game.waitFor("5");
    EXPECT_EQ(game.asked(SummonGame::kDraw), 0);
    game.draw("1回召喚");
    EXPECT_EQ(me().stones(), 365);
    EXPECT_EQ(game.record.stones(), 365);
}

TEST_P(SummonTest, AStampThatIsDueThenComesBehindTheCurtain)
{
    game.start(place::kLandMenu);  // so that the land needn't load again
    game.goTo(place::kHome);
    game.reenter(entry());
    choose("魔王石召喚");
    game.world.set("settings/4", {0, "stones"}, 8, "{now-1h}");
    game.tap("11回召喚");
    game.waitFor("閉じる");
    UserData::getInstance().me.loginStamp = 1;
    game.tap("閉じる");
    EXPECT_NE(ViewAnime::getInstance()->curtain(), Curtain::Open);
    game.waitFor(place::kStamp);
}

TEST(SummonListTest, RowsStandInTheirOrder)
{
    SummonGame game({.tall = true});
    game.offerList();
    game.enter(place::kSummonMonster);
    game.shot("list-tall");
    float above = 1000;
    for (const char* row : {"魔王石召喚", "ゴールド召喚", "お菓子の国召喚", "ポイント交換"}) {
        EXPECT_LT(game.find(row).y, above) << row;
        above = game.find(row).y;
    }
    game.drag({160, 100}, {160, 300});
    game.step(30);
    game.shot("list-tall-end");
    game.tap(engine::Vec{160, 90});
    EXPECT_TRUE(game.sees("campaignMultiplyCross.png"));
}

TEST(SummonCatalogTest, ThePosterTurnsAndTheContentsPageCloses)
{
    SummonGame game;
    game.enter();
    game.shot("catalogue-short");
    EXPECT_TRUE(game.sees("骨の皇帝"));
    game.step(165);
    EXPECT_TRUE(game.sees("小鬼の大王"));

    game.flickToNextPage();
    EXPECT_TRUE(game.sees("かぼちゃ大帝"));
    game.shot("catalogue-short-collabo");
    game.tap("contentsCheckButton.png");
    game.tap("campaignMultiplyCross.png");
    game.tap("お菓子の国召喚");
    game.waitFor("チケットで召喚");
}

TEST(SummonCatalogTest, APosterThatHasEndedIsReplacedBeforeTheSummon)
{
    SummonGame game({.clock = "2015-08-01 22:59:00"});
    game.enter();
    EXPECT_TRUE(game.sees("image/gacha/gachaDragon.png"));
    game.skipTime(120);
    game.tap("魔王石召喚");
    game.waitFor("image/gacha/gachaStone.png");
    game.settle();
    game.tap("魔王石召喚");
    game.waitFor("11回召喚");
}

TEST(SummonCatalogTest, GetsAlongWithoutPagesPickupsAndBanners)
{
    SummonGame game;
    game.world.clear("summon-pages");
    game.enter();
    EXPECT_FALSE(game.sees("apkpackPosterBg.png"));

    game.world.add("summon-pages", {"{GACHA_TYPE_REAL_MONEY}", "missing.png", "999"});
    game.goTo(place::kHome);
    game.reenter();
    game.takeMissing();
    game.tap("魔王石召喚");
    game.waitFor("11回召喚");
}

TEST(SummonCatalogTest, ShowsAPickupThatIsNewerThanTheLaunch)
{
    SummonGame game;
    game.start(place::kHome);
    game.addNewMonster();
    game.world.set("summon-pages", {1, "gachaStone.png"}, 2, "9104");
    game.reenter();
    EXPECT_TRUE(game.sees(UserData::getInstance().master.monsters.find(104).name));
    game.takeMissing();  // its portrait
}

// Their page stands ready, but isn't shown.
TEST(SummonCatalogTest, LoadsNothingForGuestsThatComeLater)
{
    SummonGame game;
    game.world.add("summon-pages", {"{GACHA_TYPE_REAL_COLLABO}_2", "gachaSweets.png", "9104"});
    game.start(place::kHome);
    const int asked = game.asked("/csv/master_broadcast.php");
    game.reenter();
    EXPECT_EQ(game.asked("/csv/master_broadcast.php"), asked);
}

TEST(SummonLoadingTest, BannersAreFetchedOnceAndDroppedOnesDeleted)
{
    SummonGame game;
    game.world.add("summon-pages", {"{GACHA_TYPE_REAL_COLLABO}_2", "../../3.dat", ""});
    game.server.spoil("/img/campaign/gachaSweets.png", {.body = "<script>", .times = 1});
    game.server.spoil("/img/campaign/gachaDragon.png", {.body = "\x89PNG", .times = 1});
    game.enter();
    EXPECT_FALSE(game.savedFile("image/gacha/gachaSweets.png"));  // a hotspot's log-in page
    EXPECT_FALSE(game.savedFile("image/gacha/gachaDragon.png"));  // half a picture
    const auto account = game.savedFile("3.dat");
    EXPECT_EQ(game.savedFile("image/gacha/download.txt"),
              "gachaDragon.png\ngachaGold.png\ngachaStone.png\ngachaSweets.png");

    game.saveFile("image/gacha/download.txt", "gachaGold.png\n../../3.dat\ngachaStone.png");
    game.world.remove("summon-pages", {1, "gachaGold.png"});
    game.goTo(place::kHome);
    game.reenter();
    EXPECT_EQ(game.asked("/img/campaign/gachaStone.png"), 1);
    EXPECT_TRUE(game.savedFile("image/gacha/gachaStone.png"));
    EXPECT_TRUE(game.savedFile("image/gacha/gachaSweets.png"));
    EXPECT_TRUE(game.savedFile("image/gacha/gachaDragon.png"));
    EXPECT_FALSE(game.savedFile("image/gacha/gachaGold.png"));
    ASSERT_TRUE(account);
    EXPECT_EQ(game.savedFile("3.dat"), account);
}

TEST(SummonLoadingTest, OpensWithoutARoundOfPointsAndForATradeWithoutDatesOfItsOwn)
{
    constexpr char kRound[] = "/gacha/get_tradedata.php";
    SummonGame game;
    game.server.spoil(kRound, {.body = "1,,,,,", .times = 1});
    game.enter();
    EXPECT_FALSE(game.sees("交換所"));
    game.goTo(place::kHome);
    game.server.spoil(kRound, {.body = "1,1,2015-07-20 00:00:00,2015-08-20 00:00:00,"
                                       "0000-00-00 00:00:00,0000-00-00 00:00:00"});
    game.reenter();
    EXPECT_TRUE(game.sees("交換所"));
}

TEST(SummonLoadingTest, AnOverfullBoxBarsTheSummonAndAFullOneDoesNot)
{
    SummonGame game;
    game.record.set("user_chara", chara::kMonsterBox, 1);
    game.world.set("levels/4", {0, 1}, 2, game.record.rows("monsters").size());
    game.enter();
    game.tap("魔王石召喚");
    game.draw("チケットで召喚");
    game.tap("もう一回");
    game.waitFor("売る");
    game.step(10);
    game.shot("summon-box-full");

    game.start(place::kHome);
    game.takeAsked();
    game.tap("footerButton3.png");
    game.tap("売る");
    game.waitFor(place::kSellMonster);
    EXPECT_EQ(std::ranges::count(game.takeAsked(), "/gacha/ui_setting.php"), 0);
}

TEST(SummonDrawTest, ARefusedDrawCostsNothingAndItsRetryIsPaidOnce)
{
    SummonGame game;
    game.enter();
    game.server.spoil(SummonGame::kDraw, {.refusal = {"PARAM_ERROR", {"no"}}, .times = 1});
    game.tap("魔王石召喚");
    game.tap("11回召喚");
    game.waitFor("もう一度");
    EXPECT_EQ(me().stones(), 370);
    game.draw("もう一度");
    EXPECT_EQ(me().stones(), 331);
    EXPECT_EQ(game.record.stones(), 331);
}

// The protocol can't tell the repeat from a new draw: the server draws twice.
TEST(SummonDrawTest, ALostReplyOffersARetryAndTheGameShowsTheServersStones)
{
    SummonGame game;
    game.enter();
    game.server.spoil(SummonGame::kDraw, {.cut = true, .times = 1});
    game.tap("魔王石召喚");
    game.tap("11回召喚");
    game.draw("もう一度");
    EXPECT_EQ(game.icons(), 11);
    EXPECT_EQ(game.record.stones(), 370 - 2 * 39);
    EXPECT_EQ(me().stones(), game.record.stones());
}

TEST(SummonDrawTest, ADrawIsPaidAtThePriceThatHeldWhenItWasSent)
{
    SummonGame game;
    game.enter();
    game.server.spoil(SummonGame::kDraw, {.body = "1,,2,0,101@11@0,121@31@0,0,0,1@2,0@0@"});
    game.tap("魔王石召喚");
    game.draw("11回召喚");
    EXPECT_EQ(game.icons(), 2);
    EXPECT_EQ(me().stones(), 370 - 39);
    game.tap("もう一回");
    game.waitFor("49");
}

TEST(SummonDrawTest, ADrawWithoutResultsLeadsBack)
{
    SummonGame game;
    game.enter();
    game.server.spoil(SummonGame::kDraw, {.body = "1,,10"});
    game.tap("魔王石召喚");
    game.tap("11回召喚");
    game.waitUntil([&game] { return game.asked(SummonGame::kDraw) == 1; });
    game.settle();
    game.waitFor(place::kSummonMonsterCatalog);
    game.tap("footerButton1.png");
    game.waitFor(place::kHome);
}

TEST(SummonResultTest, AgainIsDisabledWhenTheGoldHasRunOut)
{
    SummonGame game;
    game.offerList();
    game.record.set("user_data", userData::kFreeSummons, 0);
    game.record.set("user_data", userData::kGold, 99'999);
    game.enter(place::kSummonMonster);
    game.tap("ゴールド召喚");
    game.draw("10回召喚");
    game.shot("no-gold");
    game.tap(game.find("ゴールドが足りません"));
    EXPECT_EQ(game.icons(), 10);
    game.tap("returnButton.png");
    game.waitFor(place::kSummonMonster);
    EXPECT_FALSE(game.sees("10回召喚"));
}

TEST(SummonResultTest, TheFirstSummonOpensItsPanelBeforeTheFooter)
{
    SummonGame game;
    game.record.set("user_data", userData::kMissions, 0);
    game.enter();
    game.tap("魔王石召喚");
    game.draw("チケットで召喚");
    game.step(10);
    game.shot("panel-pending");
    EXPECT_EQ(game.sent("/tutorial/tutorial_mission.php", "param"), "4");
    EXPECT_TRUE(GameData::getInstance().isFooterLocked());
    game.tap("もう一回");
    game.tap("次へ");
    game.tap("閉じる");
    game.tap("footerButton1.png");
    game.waitFor(place::kHome);
}

TEST(SummonResultTest, ASuperRareMonsterEndsABeginnersOfferAndCanBeShared)
{
    SummonGame game;
    game.offerOnly("104:1");
    game.record.set("user_data", userData::kBeginnerFlags, 0);
    game.enter();
    game.tap("魔王石召喚");
    game.draw("チケットで召喚");
    game.step(10);
    game.shot("share");
    EXPECT_TRUE(UserData::getInstance().tutorial.biginnerFlg[0]);
    EXPECT_TRUE(game.record.text("user_data", userData::kBeginnerFlags).ends_with("1"));
    game.tap("buttonRareFeed.png");
    game.waitFor(place::kRareFeedIndex);
    const RareFeed& feed = UserData::getInstance().rareFeed;
    EXPECT_EQ(feed.id, 104u);
    EXPECT_EQ(feed.back, place::kSummonMonsterLoading);
}
