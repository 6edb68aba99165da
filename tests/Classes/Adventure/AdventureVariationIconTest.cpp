#include "Classes/Adventure/AdventureVariationIcon.h"

#include <gtest/gtest.h>

TEST(AdventureVariationIconTest, CampaignAndPackMakeOneFactor)
{
    using enum AreaCampaign;
    constexpr unsigned kArea = 24;
    const struct
    {
        AreaCampaign kind;
        int rate;
        AppPackData pack;
        int percent;  // 0: nothing is shown
    } cases[] = {
        {Exp, 100, {}, 200},
        {Exp, 100, {.expRate = 1500}, 300},
        {Exp, -20, {}, 0},
        {Gold, 0, {.goldRate = 300}, 30},
        {Drop, 0, {.dropRate = 1255}, 126},
        {Hero, -20, {.heroRate = 1200}, 120},
        {Conquest, 50, {}, 150},
        {ActionPoints, 30, {}, 70},
        {ActionPoints, 100, {}, 0},
        {ActionPoints, 200, {}, 200},
        {ActionPoints, 50, {.actptRate = 500}, 25},
    };
    for (const auto& [kind, rate, pack, percent] : cases) {
        AdventureSetting campaigns;
        campaigns.tables[static_cast<std::size_t>(kind)][kArea] = rate;
        std::vector<Variation> expected;
        if (percent != 0) expected.push_back({kind, percent, pack != AppPackData()});
        EXPECT_EQ(findVariations(campaigns, kArea, pack), expected) << rate << " to " << percent;
    }
}
