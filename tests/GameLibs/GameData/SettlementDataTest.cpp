#include "GameLibs/GameData/SettlementData.h"

#include "standin/server/Server.h"
#include "tests/GameLibs/GameData/GameStage.h"

namespace {

constexpr std::time_t kNow = 1'900'000'000;
constexpr std::time_t kDay = 86400;

const std::string kPluralTypes =
    "APPPACK_TYPE_REGIST@3,USER_APPPACK_PLURAL_TYPE_CALC@1,USER_APPPACK_PLURAL_TYPE_PRIORITY@2,"
    "USER_APPPACK_PLURAL_TYPE@";

class SettlementDataTest : public GameStage
{
protected:
    SettlementDataTest() : GameStage(kPluralTypes + "1") {}

    void load()
    {
        settlement.createSettlementData();
        ASSERT_TRUE(stepUntil([this] { return settlement.checkSettlementRequestData(); }));
    }

    SettlementData settlement;
};

}  // namespace

TEST_F(SettlementDataTest, ReadsPricesAndPacks)
{
    setReply("/settlement/get_ini_data.php", "1,2,120@5,360@16,9@9");
    setReply("/settlement/get_app_pack.php",
             "1,2,3@name@7@2030-01-01 00:00:00@2030-01-02 00:00:00@480@text@10000@"
             "8@9@10@11@12@13@14@15@16@17@18@19@20@21@22@23@24@25@26@27@28@3@30,"
             "4@@@@@@@@@@@@@@@@@@@@@@@@@@@@@1@30");
    load();
    EXPECT_EQ(settlement.product(1), (SettlementData::Product{120, 5}));
    EXPECT_EQ(settlement.product(2), (SettlementData::Product{360, 16}));
    EXPECT_EQ(settlement.product(3), SettlementData::Product());
    EXPECT_EQ(settlement.product(0), SettlementData::Product());

    ASSERT_EQ(settlement.packs().size(), 2u);
    const AppPackData& pack = settlement.packs().at(3);
    EXPECT_EQ(pack.name, "name");
    EXPECT_EQ(pack.sale.end - pack.sale.start, kDay);
    EXPECT_EQ(pack.price, 480);
    EXPECT_EQ(pack.gold, 10000);
    EXPECT_EQ(pack.expRate, 8);
    EXPECT_EQ(pack.summonStones, 16);
    EXPECT_EQ(pack.specialRate, 20);
    EXPECT_EQ(pack.boxExtension, 21);
    EXPECT_EQ(pack.contents, (std::array{22, 23, 24, 25, 26, 27}));
    EXPECT_EQ(pack.order, 28);
    EXPECT_EQ(pack.days, 30);
    EXPECT_EQ(settlement.packs().at(4).days, 0);

    // A purchase that ends while prices are asked for anew is still credited.
    settlement.createSettlementData();
    EXPECT_FALSE(settlement.checkSettlementRequestData());
    EXPECT_EQ(settlement.product(1).stones, 5);

    setReply("/settlement/get_ini_data.php", "1,1,100@6");
    load();
    EXPECT_EQ(settlement.product(1), (SettlementData::Product{100, 6}));
}

TEST_F(SettlementDataTest, KnowsTheStoreOfTheGame)
{
    const standin::Server game;
    setServerHost(game.address());
    load();
    for (int number = 1; number <= 8; ++number) {
        EXPECT_GT(settlement.product(number).price, 0) << number;
    }
    ASSERT_EQ(settlement.packs().size(), 2u);
    for (const auto& [id, pack] : settlement.packs()) {
        EXPECT_EQ(pack.price, settlement.product(6 + id).price);
        EXPECT_LT(pack.sale.start, pack.sale.end);
    }
}

TEST_F(SettlementDataTest, PacksGoTogetherAsTheServerSays)
{
    const AppPackData a{
        .expRate = 1500, .actptRate = 900, .summonStones = 5, .refineRate = 2, .order = 1};
    const AppPackData b{
        .expRate = 1200, .actptRate = 900, .heroRate = 1300, .summonStones = 3, .refineRate = 3};
    const std::map<int, AppPackData> packs{{1, a}, {2, b}, {3, a}};
    const auto active = [&](const AppPackTimes& bought) {
        return AppPackUtility::userActivePack(packs, bought, kNow);
    };
    EXPECT_EQ(active({}), AppPackData());
    EXPECT_EQ(active({{1, 0}, {7, 1}, {2, 1}}), b);
    // 1.2 is a little more than that in single precision.
    EXPECT_EQ(active({{1, 1}, {2, 1}}).expRate, 1801);
    const AppPackData both = active({{2, 1}, {3, 1}});
    EXPECT_EQ(both.expRate, 1800);
    EXPECT_EQ(both.actptRate, 810);
    EXPECT_EQ(both.heroRate, 1300);
    EXPECT_EQ(both.summonStones, 8);
    EXPECT_EQ(both.refineRate, 6);                       // no thousandths
    EXPECT_EQ(active({{1, 1}, {2, 1}}).heroRate, 1300);  // none in the first
    EXPECT_EQ(active({{1, 1}, {2, 1}}).order, 1);

    loadDefines(kPluralTypes + "2");
    const AppPackData best = active({{1, 1}, {2, 1}});
    EXPECT_EQ(best.expRate, 1500);
    EXPECT_EQ(best.actptRate, 900);
    EXPECT_EQ(best.summonStones, 5);
}

TEST_F(SettlementDataTest, PacksRunOut)
{
    const std::map<int, AppPackData> packs{{1, {.expRate = 1500, .type = 3, .days = 7}}};
    const std::time_t bought = kNow - 7 * kDay;
    EXPECT_EQ(AppPackUtility::userActivePack(packs, {{1, bought}}, kNow).expRate, 1500);
    EXPECT_EQ(AppPackUtility::userActivePack(packs, {{1, bought}}, kNow + 1), AppPackData());
}
