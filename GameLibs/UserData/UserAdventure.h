#pragma once

#include <deque>
#include <map>
#include <vector>

#include "GameLibs/GameData/LoadQueue.h"
#include "GameLibs/GameData/Records.h"
#include "GameLibs/UserData/EventRanking.h"
#include "GameLibs/UserData/OccurDialogData.h"
#include "GameLibs/UserData/UserAdventureData.h"
#include "GameLibs/UserData/UserTable.h"

// How far the player has come in the adventure, and the run that is on.
class UserAdventure : public UserTable
{
public:
    explicit UserAdventure(UserData& user)
        : UserTable(user, {.path = "/user_adventure/select.php", .tag = "DungeonStateSelect"})
    {
    }

    UserAdventureData data;

    // With the events' dungeons, and all that is counted there.
    void select(bool ignoresCommonProcessing = false) override;
    bool checkSelect() override;

    // --- Dungeons

    // One of the defines USER_ADVENTURE_STATE_…; 0 while it is closed.
    int dungeonState(unsigned dungeonId) const { return valueAt(data.dungeonStates, dungeonId); }
    // The server knows already. A clear may bring the area's title.
    void setDungeonState(unsigned dungeonId, int state);

    // --- Areas that can be entered so often, or for a price

    std::map<unsigned, int> adventureLimits;  // entries by area
    bool hasEntriesLeft(unsigned areaId) const;
    // One more. The server is told.
    void updateAdventureLimit(unsigned areaId);

    // Pays for an area if it opens in this way, a define AREA_OPEN_TYPE_…: each time, for the entry
    // that is over; or for a while, unless it still is open. For the latter, once a frame: true
    // when what the server has taken is known here.
    void consumeAreaOpenItem(unsigned areaId, int openType);
    bool checkConsumeAreaOpenItem();

    // --- Events. Each check once a frame: true when the answer is in.

    std::map<unsigned, EventPoints> eventPoints;  // by ranking
    void selectEventRankingPoint() { _points.ask(); }
    bool checkSelectEventRankingPoint();

    EventSeries eventSeries;
    void selectEventSeriesData() { _series.ask(); }
    bool checkSelectEventSeriesData();

    std::map<unsigned, std::vector<EventRanking>> eventRankings;  // the lists that were looked at

    // --- Talks that wait to be shown, the oldest first

    std::deque<_OccurDialogData> occurDialogs;
    // Adds what is said about a dungeon's first clear, and about the levels up to this one.
    void checkDungeonClearDialog(unsigned dungeonId);
    void checkLvUpDialog(int firstLevel, int lastLevel);

    // --- The run

    // Who sets out, and what the player is like before the entry is paid for. The device keeps it:
    // a run that goes on after the game was closed has what it began with.
    void setEntryData(int cost, bool twoParties);
    // What is found in the stages before this one; in all of them for 0.
    std::vector<GetTreasureData> getTreasureData(unsigned endStage) const;
    // The run is over, or given up: the device forgets it.
    static void allDeleteAdventure();

private:
    static constexpr const char* kOpenScript = "/user_adventure_result/use_open_item.php";

    void read(const Reply& reply) override;
    void readDungeons(const Reply& reply);

    Exchange _eventDungeons{Request{.path = "/user_event_adventure/select.php",
                                    .tag = "EventDungeonStateSelect",
                                    .handles = {kAnyRefusal}}};
    Exchange _points{Request{.path = "/user_event_ranking/select.php",
                             .tag = "EventRankingSelect",
                             .ignoresCommonProcessing = true}};
    Exchange _series{Request{.path = "/user_event_series/select.php",
                             .tag = "EventSeriesSelect",
                             .ignoresCommonProcessing = true}};
    Exchange _limits{Request{.path = "/user_adventure_limit/select.php",
                             .tag = "UserAdventureLimitSelect",
                             .ignoresCommonProcessing = true}};
    Exchange _opening{
        Request{.path = kOpenScript, .tag = "UseAreaOpenItem", .ignoresCommonProcessing = true}};
    LoadQueue _opened;  // what paying has changed
};
