#include "Classes/Market/Summon/SummonRules.h"

#include <gtest/gtest.h>

#include "Classes/Market/Summon/GachaUIData.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/Classes/WholeGame.h"

// The rules work with the stand-in's defines and master tables, so each test starts the game.

namespace {

constexpr LotGachaData kStone{LotGachaData::Stone};
constexpr LotGachaData kGold{LotGachaData::Gold};
constexpr LotGachaData kSweets{LotGachaData::Collabo, 1};
constexpr LotGachaData kOtherCollabo{LotGachaData::Collabo, 2};

}  // namespace

TEST(SummonRulesTest, PaymentsOverDiscountPackTicketAndFreeDraw)
{
    WholeGame game;
    game.start();
    struct Case
    {
        LotGachaData gacha;
        Payment expected;
        int percent = 0;  // of the three discounts below; 0: they are off
        int packTakesOff = 0;
        int level = 9;
        unsigned ticket = 0;
        bool hasFreeDraw = false;
    };
    const Case cases[] = {
        {kStone, {.stones = 5}},
        {kStone, {.stones = 5}, 90},
        {kStone.tenPull(), {.stones = 50}},
        {kStone.tenPull(), {.stones = 45}, 90},
        {kStone.tenPull(), {.stones = 37}, 75},
        {kStone.tenPull(), {.stones = 43}, 90, 2},
        {kStone, {}, 0, 6},
        {kSweets.tenPull(), {.stones = 45}, 90},
        {kOtherCollabo.tenPull(), {.stones = 50}, 90},
        {.gacha = kSweets, .expected = {.ticketId = 7}, .ticket = 7},
        {.gacha = kSweets.tenPull(), .expected = {.stones = 50}, .ticket = 7},
        {kGold, {.gold = 750}, 90},
        {.gacha = kGold, .expected = {.gold = 75}, .level = 0},
        {.gacha = kGold, .expected = {.gold = 5000}, .level = 66},
        {kGold.tenPull(), {.gold = 6650}, 90, 100},
        {kGold, {}, 0, 800},
        {.gacha = kGold, .expected = {.isFree = true}, .hasFreeDraw = true},
        {.gacha = kGold.tenPull(), .expected = {.gold = 7500}, .hasFreeDraw = true},
    };
    for (const Case& one : cases) {
        SettingData settings;
        for (const char* key : {"3", "4", "6_1"}) {
            settings.gachaDiscount[key] = {.percentage = one.percent, .on = one.percent != 0};
        }
        const AppPackData pack{.summonStones = one.packTakesOff, .summonGold = one.packTakesOff};
        const Payment payment =
            choosePayment(one.gacha, {settings, pack, one.level}, {one.ticket, 1},
                          {.freeGoldSummons = one.hasFreeDraw});
        EXPECT_EQ(payment, one.expected) << "case " << &one - cases << ": " << payment.stones
                                         << " stones, " << payment.gold << " gold";
    }
}

TEST(SummonRulesTest, ASummonsOwnTicketGoesBeforeOneForAny)
{
    constexpr unsigned kAny = 200201, kForStones = 200202, kForSweets = 200203;
    WholeGame game;
    game.start();
    UserData& user = UserData::getInstance();
    const auto tickets = [&user](const LotGachaData& gacha) {
        const Tickets found = findTickets(user.master.items, user.items, gacha);
        return std::pair(found.itemId, found.count);
    };
    EXPECT_EQ(tickets(kStone), std::pair(kAny, 1));
    user.items.setItemData(kForStones, 3);
    EXPECT_EQ(tickets(kStone), std::pair(kForStones, 4));
    EXPECT_EQ(tickets(kSweets), std::pair(kForSweets, 2));
    EXPECT_EQ(tickets(kOtherCollabo), std::pair(kAny, 1));
    EXPECT_EQ(tickets(kGold), std::pair(0u, 0));
    user.items.setItemData(kAny, -1);
    EXPECT_EQ(tickets(kOtherCollabo), std::pair(0u, 0));
}

TEST(SummonRulesTest, ADrawsReplyIsReadAsFarAsItGoes)
{
    const DrawReply whole =
        readDrawReply(Reply("1,,2,1,101@55@0,109@12@3,0,0,901@902,0@1@2:1_3:0"));
    const std::vector<LotResult> results{{101, 55, 901, true, false}, {109, 12, 902, true, true}};
    EXPECT_EQ(whole.results, results);
    ASSERT_EQ(whole.discounts.size(), 4u);
    EXPECT_EQ(whole.discounts[0].gacha, kGold.tenPull());
    EXPECT_FALSE(whole.discounts[0].isOpen);
    EXPECT_EQ(whole.discounts[2].gacha, kOtherCollabo.tenPull());
    EXPECT_TRUE(whole.discounts[2].isOpen);

    const DrawReply cut = readDrawReply(Reply("1,,10,0,101@55@0,121"));
    EXPECT_EQ(cut.results.size(), 2u);
    EXPECT_TRUE(cut.discounts.empty());
}

TEST(GachaUIDataTest, TheLastTimedBannerAndTheFirstTimedPickupsWin)
{
    WholeGame game;
    game.start();
    const std::string may = "2015-05-01 00:00:00$2015-05-31 00:00:00$";
    const std::string spring = "2015-03-01 00:00:00$2015-06-30 00:00:00$";
    const GachaUIData data(
        Reply("1,x:1,x:2;9;5_1,1:a.png@2:b.png@5_1:c.png@5_2:d.png@77:e.png,"
              "1;" +
              may + "may.png;" + spring +
              "spring.png,"
              "1:101;999;102@2:121,"
              "1$$$" +
              may + "141;142$$" + spring + "161"));
    const CollaboGachaSetting collaborations{{1, {.on = true}}, {2, {.on = false}}};
    const auto pagesAt = [&](const char* date) {
        return data.createViewUIData(collaborations, MasterData::getInstance().monsters,
                                     CPPMyStd::dateToUnixTime(date));
    };
    const std::vector<BannerData> winter{
        {kGold, "b.png", {121}}, {kSweets, "c.png", {}}, {kStone, "a.png", {101, 102}}};
    EXPECT_EQ(pagesAt("2015-01-01 00:00:00"), winter);
    EXPECT_EQ(pagesAt("2015-05-31 00:00:00").back(),
              (BannerData{kStone, "spring.png", {141, 142}}));
    EXPECT_EQ(pagesAt("2015-06-01 00:00:00").back(), (BannerData{kStone, "spring.png", {161}}));
    EXPECT_TRUE(data.bannerFiles().contains("may.png"));
}
