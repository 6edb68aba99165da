#include "GameLibs/Android/Purchase.h"

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpDriver.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/GameLibs/Android/Sensor.h"
#include "tests/GameLibs/ForgetGame.h"
#include "tests/GameLibs/ServerStage.h"

using namespace engine;

namespace {

// The phone's store, as the test plays it.
struct
{
    int wanted;
    int state;
    int sold;
} phone;
constexpr Purchase::Store kStore{
    .buy = [](int product) { phone.wanted = product; },
    .state = [] { return phone.state; },
    .result = [] { return phone.sold; },
};

class PurchaseTest : public ServerStage
{
protected:
    void SetUp() override
    {
        ServerStage::SetUp();
        loadDefines("USER_DATA_GAME_MONEY_MAX@1000000");
        setReply("/settlement/get_ini_data.php",
                 "1,7,120@1,600@6,1200@13,2400@27,3600@42,4800@60,480@3");
        setReply("/settlement/get_app_pack.php",
                 "1,1,1@夏の宝箱@@@@480@@10000@@@@@@@@@@@@@@@@@@@@@@");
        game.settlement.createSettlementData();
        ASSERT_TRUE(stepUntil([this] { return game.settlement.checkSettlementRequestData(); }));
    }
    void TearDown() override
    {
        popup.init();
        forgetGame();
        ServerStage::TearDown();
    }

    GameData& game = GameData::getInstance();
    UserData& user = UserData::getInstance();
    CommonPopUp& popup = CommonPopUp::getInstance();
};

}  // namespace

TEST_F(PurchaseTest, GivesWhatTheStoreHasSoldAndTellsThePopup)
{
    using area::kHome;
    using area::kMarket;
    const struct
    {
        int sold;
        int scene;
        bool campaign;
        int stones, gold, bonus;
        CommonPopUp::PurchaseResult told;
        bool listIsBack;
    } cases[] = {
        {3, kHome, false, 13, 0, 0, CommonPopUp::Bought, false},
        {3, kMarket, true, 13, 0, 3, CommonPopUp::Bought, false},
        {7, kMarket, true, 3, 10000, 0, CommonPopUp::Bought, false},
        {0, kMarket, true, 0, 0, 0, CommonPopUp::NotBought, false},
        {9, kMarket, true, 0, 0, 0, CommonPopUp::NotBought, false},
        {-1, kHome, true, 0, 0, 0, CommonPopUp::NoPurchase, true},
    };
    for (const auto& c : cases) {
        user.me = {};
        game.requested = {c.scene, 0};
        game.settings.stoneBuyBonus.campaign = c.campaign;
        game.bonusProduct = 0;
        popup.createProgressConnecting();
        phone.sold = c.sold;

        Purchase purchase(kStore);
        purchase.update();
        EXPECT_EQ(std::exchange(phone.wanted, 0), 0);
        game.buy(2);
        for (const int open : {0, -1, 2}) {
            phone.state = open;
            purchase.update();
        }
        EXPECT_EQ(std::exchange(phone.wanted, 0), 2);
        EXPECT_EQ(popup.purchaseResult(), CommonPopUp::NoPurchase);

        phone.state = 1;
        purchase.update();
        purchase.update();
        EXPECT_EQ(user.me.paidStones, c.stones) << c.sold;
        EXPECT_EQ(user.me.gold, c.gold) << c.sold;
        EXPECT_EQ(game.bonusProduct, c.bonus) << c.sold;
        EXPECT_EQ(popup.purchaseResult(), c.told) << c.sold;
        EXPECT_EQ(popup.state(), c.listIsBack ? CommonPopUp::Recreated : CommonPopUp::Handled)
            << c.sold;
        EXPECT_EQ(phone.wanted, 0);
    }
    EXPECT_TRUE(user.appPacks.records().contains(1));
}

TEST_F(PurchaseTest, ABeginnersFirstProductBringsSomethingOnTop)
{
    setReply("/user_stone_buy_bonus/select.php", "1,0,1,0,0");
    user.stoneBuyBonus.select();
    ASSERT_TRUE(stepUntil([this] { return user.stoneBuyBonus.checkSelect(); }));
    phone.state = 1;
    Purchase purchase(kStore);
    for (const int product : {2, 1}) {
        phone.sold = product;
        game.buy(product);
        purchase.update();
        purchase.update();
        EXPECT_EQ(game.bonusProduct, product == 1 ? 1 : 0);
    }
}

TEST_F(PurchaseTest, NothingCanBeTouchedWhileTheStoreIsOpen)
{
    Sensor* const screen = scene->add(make<Sensor>(priority::kScreen));
    for (const bool gameEnds : {false, true}) {
        phone.state = 0;
        auto purchase = std::make_unique<Purchase>(kStore);
        game.buy(1);
        purchase->update();
        EXPECT_FALSE(screen->isReached());
        if (gameEnds) {
            purchase = nullptr;
        } else {
            phone.state = 1;
            purchase->update();
        }
        EXPECT_TRUE(screen->isReached()) << gameEnds;
        game.productWanted = 0;
    }
}

TEST_F(PurchaseTest, AnErrorMeanwhileTakesNothingAway)
{
    setReply("/party", "", 500);
    link.connect({.path = "/party", .tag = "Party", .reply = Content::none()});
    game.requested = place::kHome;
    Purchase purchase(kStore);
    game.buy(1);
    purchase.update();
    ASSERT_TRUE(stepUntil([this] { return popup.isErrorShown(); }));
    setReply("/party", "1");
    phone = {.wanted = 1, .state = 1, .sold = 0};
    purchase.update();
    EXPECT_FALSE(popup.isErrorShown());  // the list of stones is back in its place
    EXPECT_TRUE(stepUntil([this] { return isFiled("Party"); }));
}
