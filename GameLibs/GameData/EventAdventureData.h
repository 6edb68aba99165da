#pragma once

#include <ctime>
#include <map>
#include <vector>

#include "GameLibs/GameData/TimeWindow.h"

// One stage of a series of events.
struct EventSeriesStageData
{
    unsigned stageCount = 0;           // how often the stage can be played
    std::vector<unsigned> dungeonIds;  // one for each play
    std::vector<unsigned> talks;       // one for each play
};

// An adventure for a limited time. It has the id of its area.
struct EventAdventureData
{
    unsigned id = 0;
    int kind = 0;  // one of the defines EVENT_FLG_…; any other number is a plain event
    TimeWindow window;
    std::vector<TimeWindow> guerrillaWindows;  // if not empty, the event is open only in these
    // The ids of its talks, and when each was changed last; 0 where the server sends no time.
    std::map<unsigned, std::time_t> talks;

    // --- A series

    // What becomes of a series once the player has played it to its end.
    enum SeriesMode { Disappears = 1, LastStageStays, BeginsAnew };
    int seriesMode = 0;
    std::map<unsigned, EventSeriesStageData> seriesStages;  // by DungeonData::series

    // --- A ranking event, where the player earns points

    std::map<unsigned, int> boosts;  // extra points, by the id of the monster in the party
    bool secondRowBoosts = false;    // the second party's monsters boost too
    // The pages that the event offers.
    bool ranking = false;
    bool trade = false;
    TimeWindow tradeWindow;  // keeps the event listed for trades after its own window
    bool rewardList = false;
    bool summon = false;
    bool pointDetail = false;

    // --- In the list of all events

    std::vector<unsigned> eventAreaIds;  // the event's own area first
};

// An offer that the player can buy with an event's points.
struct EventAdventureTradeData
{
    int listId = 0;
    int kind = 0;     // one of the defines USER_MAIL_DISTRIBUTION_TYPE_…
    unsigned id = 0;  // 0: nothing
    int price = 0;    // points
};
