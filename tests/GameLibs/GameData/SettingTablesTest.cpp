#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/GameData/AdventureSettings.h"
#include "GameLibs/GameData/LoginSettings.h"
#include "GameLibs/GameData/SummonSettings.h"
#include "tests/GameLibs/GameData/GameStage.h"

namespace {

// Builds the settings' tables from rows as the server sends them. "<5>" stands for the fifth of a
// month.
class SettingTablesTest : public GameStage
{
protected:
    SettingTablesTest() : GameStage("GACHA_TYPE_REAL_COLLABO_10@6") {}

    static std::string date(int day) { return "2030-01-0" + std::to_string(day) + " 00:00:00"; }
    static std::time_t on(int day) { return CPPMyStd::dateToUnixTime(date(day)); }
    static TimeWindow window(int start, int end) { return {on(start), on(end)}; }

    template <class Create>
    static auto table(Create create, std::string rows, std::time_t now = on(5))
    {
        for (int day = 1; day < 10; ++day) {
            rows = CPPMyStd::strReplace(rows, "<" + std::to_string(day) + ">", date(day));
        }
        return create(SettingRows(Row(rows, "#-#")), now);
    }
};

}  // namespace

TEST_F(SettingTablesTest, CampaignsOfAreas)
{
    const std::string rows = "-@1@<1>_<4>@<2>_<6>@5:150.6:-20#-#-@0#-#";
    const AdventureSetting now = table(createDataAdventure, rows);
    EXPECT_EQ(now.tables[0], (ProbabilityTable{{5, 150}, {6, -20}}));
    EXPECT_TRUE(now.tables[1].empty());
    EXPECT_EQ(now.find(AreaCampaign::ActionPoints, 5), 150);
    EXPECT_EQ(now.find(AreaCampaign::Conquest, 5), 0);
    EXPECT_EQ(table(createDataAdventure, rows, on(3)), AdventureSetting());

    const std::string twice = "-@2@<1>@<6>@5:150@<1>@<6>@5:200.7:1#-#-@0";
    EXPECT_EQ(table(createDataAdventure, twice).tables[0], (ProbabilityTable{{5, 150}, {7, 1}}));

    EXPECT_EQ(table(createDataMake, "-@<1>@<6>@1:50.1:80#-#-@<1>@<5>@1:50"),
              (MakeSetting{{{1, 80}}, {}}));
}

TEST_F(SettingTablesTest, Refining)
{
    const std::string rows = "-@<5>@<7>@100:90@70:80";
    const RefineSetting campaign{.rates = {100, 70}, .campaign = true};
    EXPECT_EQ(table(createDataRefine, rows, on(5)), campaign);
    EXPECT_EQ(table(createDataRefine, rows, on(7)), RefineSetting());
    EXPECT_EQ(RefineSetting().rates[4], 50);
}

TEST_F(SettingTablesTest, Battle)
{
    const auto powerUps = table(createDataTypePowerUp,
                                "-@0@7_8@<1>@<5>@12@1@3@2@3#-#"
                                "-@2_4@1_2_3_4_5_6_7_8_9_10_11_12@<1>@<4>@13@3@0@2@0");
    ASSERT_EQ(powerUps.size(), 2u);
    EXPECT_EQ(powerUps[0], (TypePowerUp{{}, {7, 8}, window(1, 5), 12, 1, 3, 2, 3}));
    EXPECT_EQ(powerUps[1].types, (std::set<int>{2, 4}));
    EXPECT_EQ(powerUps[1].ids.size(), 10u);
    EXPECT_EQ(findPowerUp(powerUps, 12, on(5)), &powerUps[0]);
    EXPECT_EQ(findPowerUp(powerUps, 13, on(5)), nullptr);

    const auto bonuses = table(createDataGageCost,
                               "-@<1>@<6>@12@20@1@2@3#-#-@<1>@<5>@12@50@9@9@9#-#"
                               "-@<1>@<6>@12@5@4@5@6");
    ASSERT_EQ(bonuses.size(), 2u);
    EXPECT_FLOAT_EQ(gaugeRate(bonuses, 12), 1.25f);
    EXPECT_EQ(findCostBonus(bonuses, 12), (_GageCostBonus{12, 5, 4, 5, 6}));
    EXPECT_EQ(findCostBonus(bonuses, 13), _GageCostBonus());

    EXPECT_EQ(table(createDataRareCharaList, "-@1001@1@104"),
              (std::vector<_RareCharaList>{{.charaId = 104, .areaId = 1001, .rareKind = 1}}));
    EXPECT_EQ(table(createDataTechnical, "-@1.2@4.5@0.6@2"),
              (TechnicalSetting{1.2f, 4.5f, 0.6f, 2}));
    EXPECT_EQ(table(createDataTechnical, "-@1.2@4.5@0.6").hitDivisor, 1);
}

TEST_F(SettingTablesTest, BattleButtons)
{
    const CommandSetting setting = table(
        createDataCommandArray, "-@2@300@700@0:1:2:3@1:1:1:1#-#-@1@1000@2:2:2:2@1001#-#-@0@1002");
    EXPECT_EQ(setting.common, (CommandArray{{300, 700}, {"0:1:2:3", "1:1:1:1"}}));
    EXPECT_EQ(setting.find(1001), (CommandArray{{1000}, {"2:2:2:2"}}));
    EXPECT_EQ(setting.find(1002), setting.common);
    EXPECT_EQ(setting.find(1003), setting.common);
}

TEST_F(SettingTablesTest, WhatIsFreeForAWhile)
{
    const auto changes = table(createDataSkillChange, "-@1#-#-@<1>@<5>@2#-#-@<1>@<9>@9");
    EXPECT_EQ(changes, (std::vector<_SkillChangeFree>{{0, window(1, 5), 2}}));
    EXPECT_EQ(freeSkillChangesLeft(changes, 0, on(5)), 2);
    EXPECT_EQ(freeSkillChangesLeft(changes, 1, on(5)), 1);
    EXPECT_EQ(freeSkillChangesLeft(changes, 2, on(5)), 0);
    EXPECT_EQ(freeSkillChangesLeft(changes, 1, on(5) + 1), 0);

    // The server's numbers needn't be those of the rows.
    const std::string rows = "-@<1>@<4>@3@0#-#-@<1>@<5>@1@7#-#-@<1>@<9>@3@8";
    const ActptRecoverSetting heals = table(createDataActptRecover, rows);
    EXPECT_EQ(heals.periods[1], (_SkillChangeFree{7, window(1, 5), 1}));
    EXPECT_EQ(heals.index, 7);
    EXPECT_TRUE(heals.isFree(0));
    EXPECT_FALSE(heals.isFree(1));
    const ActptRecoverSetting none = table(createDataActptRecover, "-@<1>@<4>@3@0");
    EXPECT_EQ(none.index, -1);
    EXPECT_FALSE(none.isFree(0));
}

TEST_F(SettingTablesTest, TenSummonsAtOnce)
{
    const std::string always = "-@<1>@<9>@<1>_<4>@<2>_<6>@0_1@-@<7>@<9>";
    const auto setting = table(createDataGachaReal10, always + "#-#" + always + "@6_2#-#" + always +
                                                          "@5_3#-#-@<1>@<2>@<1>@<9>@1@-@@@6_4");
    EXPECT_EQ(setting.find(0), (TenPull{.campaign = true, .badge = true, .eleven = false}));
    EXPECT_EQ(setting.find(2), setting.find(0));
    EXPECT_EQ(setting.find(3), TenPull());
    EXPECT_EQ(setting.find(4), (TenPull{.campaign = false, .badge = true, .eleven = false}));
    EXPECT_EQ(table(createDataGachaReal10, always, on(8)).stone,
              (TenPull{.campaign = true, .badge = false, .eleven = true}));
    EXPECT_EQ(table(createDataGachaReal10, "-@<1>@<2>@<1>@<9>@1").stone, TenPull());

    const std::string now = "#-#-@<1>@<6>@@@@@@@6_1";
    const std::string next = "#-#-@<6>@<9>@@@@@@@6_1";
    EXPECT_TRUE(table(createDataGachaReal10, always + now + next).find(1).campaign);
    EXPECT_TRUE(table(createDataGachaReal10, always + next + now).find(1).campaign);
}

TEST_F(SettingTablesTest, SummonsAndTheirPrices)
{
    EXPECT_EQ(table(createDataCollaboGacha,
                    "-@<1>@<5>@text@title@image@2#-#-@<6>@<9>@@@@3#-#-@<1>@<4>@@@@4"),
              (CollaboGachaSetting{{2, {window(1, 5), "title", "image", true}},
                                   {3, {window(6, 9), "", "", false}},
                                   {4, {window(1, 4), "", "", false}}}));

    for (const char* const order :
         {"-@<1>@<5>@@now@@2#-#-@<6>@<9>@@next@@2", "-@<6>@<9>@@next@@2#-#-@<1>@<5>@@now@@2"}) {
        EXPECT_EQ(table(createDataCollaboGacha, order).at(2).title, "now") << order;
    }

    const auto discounts =
        table(createDataGachaDiscount, "-@<1>@<5>@85@3#-#-@<1>@<4>@90@6_1#-#-@<1>@<9>@1@4");
    EXPECT_EQ(discounts, (GachaDiscountSetting{{"3", {window(1, 5), 85, true}},
                                               {"6_1", {window(1, 4), 90, false}}}));
    EXPECT_EQ(discounts.at("3").priceOf(55), 46u);
    EXPECT_EQ(discounts.at("6_1").priceOf(55), 55u);
    for (const char* const order :
         {"-@<1>@<5>@80@3#-#-@<6>@<9>@50@3#-#-", "-@<6>@<9>@50@3#-#-@<1>@<5>@80@3#-#-"}) {
        EXPECT_EQ(table(createDataGachaDiscount, order).at("3").priceOf(50), 40u) << order;
    }

    const auto odds = table(createDataGachaProbability,
                            "-@4@<1>@<6>@5_3:x@2@<1>@<6>@1@0@<1>@<6>@3@2@<1>@<5>@2@2#-#-@<5>@<6>");
    EXPECT_EQ(odds, (GachaProbabilitySetting{{3005, window(1, 6)}, {3, window(1, 6)}}));

    const std::string bonuses = "-@-@<1>@<5>#-#-@6:101@2@5@6#-#-@4:7@0@9";
    const StoneBuyBonusSetting bonus = table(createDataStoneBuyBonus, bonuses);
    EXPECT_EQ(bonus.find(1), (_stoneBuyBonus{"6:101", 2, {5, 6}}));
    EXPECT_EQ(bonus.find(2), (_stoneBuyBonus{"4:7", 0, {}}));
    EXPECT_EQ(bonus.find(7), _stoneBuyBonus());
    EXPECT_TRUE(bonus.isOpen(1, 1));
    EXPECT_FALSE(bonus.isOpen(1, 2));
    EXPECT_EQ(table(createDataStoneBuyBonus, bonuses, on(5) + 1), StoneBuyBonusSetting());
}

TEST_F(SettingTablesTest, LoggingIn)
{
    EXPECT_EQ(table(createDataStampBonus, "-@9@9@9#-#-@1@500@3"),
              (std::vector<_RoginStampData>{{1, 500}}));

    const ConLoginSetting days = table(createDataConLogin, "-@-@-@8@14#-#-@2@3@stones@13");
    EXPECT_EQ(days.days, (std::vector<Bonusdata>{{13, 2, 3}}));
    const std::pair<int, int> rewards[] = {{3, 3}, {14, 14}, {15, 8}, {20, 13}, {21, 14}, {22, 8}};
    for (const auto& [loginDays, day] : rewards) {
        EXPECT_EQ(days.dayOf(loginDays), day) << loginDays;
    }
    EXPECT_EQ((ConLoginSetting{.loopDays = 8, .lastDay = 7}.dayOf(15)), 8);
    EXPECT_EQ(ConLoginSetting().dayOf(5), 5);

    const auto totals = table(createDataTotalLogin,
                              "-@one@<1>@<5>@2@1@2@3@a@b@4@5@6@7@5@1@9@c@d@0@0@0@0#-#"
                              "-@two@<1>@<9>@1@3@1@1@@@0@0@0@0");
    ASSERT_EQ(totals.size(), 2u);
    EXPECT_EQ(totals[0].window, window(1, 5));
    EXPECT_EQ(totals[0].bonuses[0], (Bonusdata{1, 2, 3}));
    const std::map<unsigned, int> loginDays{{1, 5}, {2, 3}, {3, 1}};
    EXPECT_EQ(findTotalLogin(totals, loginDays, {}, on(5)), 1u);
    EXPECT_EQ(findTotalLogin(totals, loginDays, {1}, on(5)), 2u);
    EXPECT_EQ(findTotalLogin(totals, loginDays, {}, on(5) + 1), 2u);
    EXPECT_EQ(findTotalLogin(totals, loginDays, {1, 2}, on(5)), 0u);
    EXPECT_EQ(findTotalLogin(totals, {{1, 2}}, {}, on(5)), 0u);

    EXPECT_EQ(table(createSlotSetting, "-@1:500:1_8:7:2@1-5"),
              (SlotSetting{{5, {{1, 500, 1}, {8, 7, 2}}}}));
}

TEST_F(SettingTablesTest, Presents)
{
    EXPECT_EQ(table(createDataPresentMessage, "-@a_b#-#-@<1>@<6>@c#-#-@<1>@<5>@d"),
              (std::vector<std::string>{"a", "b", "c"}));

    const std::string rows = "-@4:1_8:2#-#-@<1>@<6>@6:3#-#-@<1>@<6>@1#-#-@<1>@<6>@2";
    EXPECT_EQ(table(createDataPresent, rows), (PresentSetting{{"4:1", "8:2", "6:3"}, 1, 3}));
    EXPECT_EQ(table(createDataPresent, rows, on(6)), (PresentSetting{{"4:1", "8:2"}, 0, 1}));
}

TEST_F(SettingTablesTest, WhatIsShown)
{
    EXPECT_TRUE(table(createDataView, "-@1#-#-@0"));
    EXPECT_FALSE(table(createDataView, "-@0#-#-@1"));
    EXPECT_EQ(table(createDataInfoNotice, "-@<3>"), on(3));

    const std::string summons = "-@0#-#-@0#-#-@0#-#-@1@<1>@<5>@land#-#-@0#-#-@1@<1>@<5>@guests@2";
    const IconFontSetting icons = table(createDataIconFont, summons);
    EXPECT_EQ(icons[3], (std::vector<IconFontData>{{window(1, 5), "land", 0}}));
    EXPECT_EQ(icons[5], (std::vector<IconFontData>{{window(1, 5), "guests", 2}}));

    EXPECT_EQ(table(createEventWebViewCloseFont, "-@2@<1>@<5>@7:8@<2>@<6>@9"),
              (std::vector<TimelyData>{{window(1, 5), {7, 8}}, {window(2, 6), {9}}}));
}

// Counts and columns that the server promised, but didn't send.
TEST_F(SettingTablesTest, ShortRowsAreNoTrouble)
{
    for (const std::string rows :
         {"", "-", "-@2000000000", "-@3@<1>", "#-##-#", "-@-7@<1>@<9>@_:"}) {
        EXPECT_LE(table(createDataAdventure, rows + "#-#").tables[0].size(), 1u);
        EXPECT_LE(table(createDataCommandArray, rows).common.probability.size(), 1u);
        EXPECT_LE(table(createEventWebViewCloseFont, rows).size(), 1u);
        EXPECT_LE(table(createDataGachaProbability, rows).size(), 1u);
        EXPECT_LE(table(createDataIconFont, rows).size(), 3u);
        EXPECT_LE(table(createDataTotalLogin, rows).size(), 3u);
        EXPECT_LE(table(createDataSkillChange, rows).size(), 2u);
        EXPECT_LE(table(createDataGachaReal10, rows).collabo.size(), 0u);
    }
    // Rates and divisors keep their defaults.
    EXPECT_EQ(table(createDataRefine, "-@<1>@<9>"), RefineSetting());
    EXPECT_EQ(table(createDataTechnical, "#-#"), TechnicalSetting());
}
