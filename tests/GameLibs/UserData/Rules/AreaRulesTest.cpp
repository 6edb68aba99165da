#include "GameLibs/UserData/Rules/AreaRules.h"

#include <gtest/gtest.h>

TEST(AreaRulesTest, ACampaignAndAPackChangeTheCost)
{
    const struct
    {
        int campaign, packRate, cost, expected;
    } cases[] = {
        {0, 0, 10, 10},    {30, 0, 10, 7},   {30, 0, 11, 8},   {100, 0, 10, 0},
        {-50, 0, 10, 15},  {150, 0, 10, 15}, {200, 0, 10, 20}, {200, 500, 10, 10},
        {0, 290, 100, 28}, {0, 900, 11, 9},  {50, 900, 5, 2},
    };
    for (const auto& [campaign, packRate, cost, expected] : cases) {
        EXPECT_EQ(calculateUseActpt(campaign, packRate, cost), expected)
            << cost << " at " << campaign << " % and " << packRate;
    }
}

TEST(AreaRulesTest, ASeriesGoesStaysOrBeginsAnewAfterItsLastStage)
{
    EventAdventureData series;
    series.seriesStages[1] = {.stageCount = 3, .dungeonIds = {11, 12, 13}};
    series.seriesStages[2] = {.stageCount = 3, .dungeonIds = {21}};  // fewer dungeons than steps
    series.seriesStages[3] = {};
    const struct
    {
        int mode;
        unsigned group, clears;
        std::optional<SeriesStage> expected;
    } cases[] = {
        {1, 1, 0, SeriesStage{11, 1, 3, false}},
        {1, 1, 2, SeriesStage{13, 3, 3, false}},
        {1, 1, 3, {}},
        {2, 1, 7, SeriesStage{13, 3, 3, true}},
        {3, 1, 3, SeriesStage{11, 1, 3, true}},
        {3, 1, 7, SeriesStage{12, 2, 3, true}},
        {9, 1, 3, {}},
        {3, 2, 1, {}},
        {3, 3, 5, {}},
        {2, 4, 0, {}},
    };
    for (const auto& [mode, group, clears, expected] : cases) {
        series.seriesMode = mode;
        EXPECT_EQ(findSeriesStage(series, group, clears), expected)
            << "mode " << mode << ", group " << group << ", " << clears << " clears";
    }
}

TEST(AreaRulesTest, ASeriesTalkIsThatOfTheStepClearedLast)
{
    EventAdventureData series;
    series.seriesStages[1] = {.stageCount = 2, .talks = {901, 902}};
    series.seriesStages[2] = {.stageCount = 2, .talks = {903}};
    EXPECT_EQ(findSeriesTalk(series, 1, 0), 0u);
    EXPECT_EQ(findSeriesTalk(series, 1, 1), 901u);
    EXPECT_EQ(findSeriesTalk(series, 1, 5), 902u);
    EXPECT_EQ(findSeriesTalk(series, 2, 2), 0u);
    EXPECT_EQ(findSeriesTalk(series, 3, 1), 0u);

    series.seriesMode = EventAdventureData::BeginsAnew;
    EXPECT_EQ(findSeriesTalk(series, 1, 5), 901u);
}
