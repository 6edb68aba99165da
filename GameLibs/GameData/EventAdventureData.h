#pragma once

#include <ctime>
#include <map>
#include <vector>

#include "GameLibs/GameData/TimeWindow.h"

// One stage of a series of events.
struct EventSeriesStageData
{
    unsigned count = 0;  // how often it can be played
    std::vector<unsigned> dungeons;
    std::vector<unsigned> talks;  // one for each time
};

// An adventure for a limited time. It has the id of its area.
struct EventAdventureData
{
    unsigned id = 0;
    int kind = 0;  // one of the defines EVENT_FLG_…; others are plain
    TimeWindow window;
    std::vector<TimeWindow> hours;  // where it has some, it is on in them alone
    // The ids of its talks, and when each was changed last; 0 where that isn't told.
    std::map<unsigned, std::time_t> talks;

    // --- A series

    int seriesMode = 0;  // played to the end: 1 it goes, 2 the last stage stays, 3 it begins anew
    std::map<unsigned, EventSeriesStageData> stages;  // by the series of their dungeons

    // --- A ranking. The player earns points.

    std::map<unsigned, int> boosts;  // monsters that bring more
    bool secondRowBoosts = false;
    bool ranking = false;
    bool trade = false;
    TimeWindow tradeWindow;  // still on for trade when the adventure is over
    bool rewardList = false;
    bool summon = false;
    bool pointDetail = false;

    // --- In the list of all events

    std::vector<unsigned> areas;  // its own first
};

// Something that an event's points buy.
struct EventAdventureTradeData
{
    int listId = 0;
    int kind = 0;     // one of the defines USER_MAIL_DISTRIBUTION_TYPE_…
    unsigned id = 0;  // 0: nothing
    int price = 0;
    bool flag = false;
    std::time_t deadline = 0;
};
