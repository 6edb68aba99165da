#include "Classes/Status/StatusRules.h"

#include <gtest/gtest.h>

#include "Classes/Status/Slot/SlotRules.h"

TEST(StatusRulesTest, TextsFromTheServerMayBeShort)
{
    EXPECT_EQ(createExpiryText("201512312359"), "有効期限：2015年12月31日 23：59まで");
    EXPECT_EQ(createExpiryText("20151231"), "");
    EXPECT_EQ(readNoticeSpeech("3:1:a#nb:cut"), (NoticeSpeech{3, true, "a\nb"}));
    EXPECT_EQ(readNoticeSpeech("only text"), (NoticeSpeech{0, false, "only text"}));
}

TEST(StatusRulesTest, PackEffectsAreFactorsOrPercentSaved)
{
    const std::vector<PackEffect> expected{{"AppPackEffectExp", "1.5"},
                                           {"AppPackEffectActpt", "20"},
                                           {"AppPackEffectDrop", "2"},
                                           {"AppPackEffectRefine", "3"}};
    EXPECT_EQ(
        listPackEffects({.expRate = 1500, .actptRate = 800, .dropRate = 2000, .refineRate = 3}),
        expected);
}

TEST(StatusRulesTest, TheRankingOpensOnThePlayersPage)
{
    std::vector<EventRanking> rows(61, {.rank = 1});  // all share the first rank
    EXPECT_EQ(findRankingPage(rows, 7), 0u);
    for (const auto& [row, page] : {std::pair{60u, 2u}, {30u, 1u}, {29u, 0u}}) {
        rows[row].ownId = 7;
        EXPECT_EQ(findRankingPage(rows, 7), page) << row;
    }
}

TEST(SlotRulesTest, TheRateFollowsTheLogInDays)
{
    constexpr char kTable[] = "5:1.0\n10:1.5\n11:3\n";
    EXPECT_EQ(makeLoginBonusInfoData(kTable, 5), (SlotRate{1, 1}));
    EXPECT_EQ(makeLoginBonusInfoData(kTable, 6), (SlotRate{1.5f, 5}));
    EXPECT_EQ(makeLoginBonusInfoData(kTable, 11), (SlotRate{3, 0, true}));
    EXPECT_EQ(makeLoginBonusInfoData("", 11), SlotRate{});
}

TEST(SlotRulesTest, TheReelAlwaysRestsOnTheChosenSymbol)
{
    for (const std::size_t symbols : {1u, 2u, 3u, 8u}) {
        SlotReel reel(symbols);
        for (std::size_t chosen = 0; chosen < symbols; ++chosen) {
            for (int touch = 0; touch < 250; touch += 7) {
                reel.start(chosen);
                for (int frame = 0; frame < 600 && reel.isTurning(); ++frame) {
                    if (frame == touch) reel.requestStop();
                    reel.step();
                }
                ASSERT_FALSE(reel.isTurning()) << symbols << " " << chosen << " " << touch;
                const std::size_t middle = reel.height(0) == 0 ? 0 : 1;
                ASSERT_EQ(reel.height(middle), 0);
                ASSERT_EQ(reel.symbol(middle), chosen);
            }
        }
    }
}
