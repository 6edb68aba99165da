#pragma once

#include <deque>
#include <map>
#include <vector>

#include "GameLibs/GameData/LoadQueue.h"
#include "GameLibs/GameData/Records.h"
#include "GameLibs/UserData/OccurDialogData.h"
#include "GameLibs/UserData/Records/EventRanking.h"
#include "GameLibs/UserData/Records/UserAdventureData.h"
#include "GameLibs/UserData/UserTable.h"

// How far the player has come in the adventure, and the current run.
class UserAdventure : public UserTable
{
public:
    explicit UserAdventure(UserData& user)
        : UserTable(user, {.path = "/user_adventure/select.php",
                           .tag = "DungeonStateSelect",
                           .reply = Content::records(3, 3)})
    {
    }

    UserAdventureData adventureData;

    // Also requests the events' dungeons and their counters.
    void select(bool ignoresCommonProcessing = false) override;
    bool checkSelect() override;

    // --- Dungeons

    // One of the defines USER_ADVENTURE_STATE_…; 0 while the dungeon is closed.
    int dungeonState(unsigned dungeonId) const
    {
        return valueAt(adventureData.dungeonStates, dungeonId);
    }
    bool isCleared(unsigned dungeonId) const;
    // The ranking of the chosen area's event; 0: none.
    unsigned chosenRankingId() const;
    // Records a state that the server already has. A clear may grant the area's title.
    void setDungeonState(unsigned dungeonId, int state);

    // --- Areas with a limited number of entries, or with a price

    std::map<unsigned, int> adventureLimits;  // entries by area
    bool hasEntriesLeft(unsigned areaId) const;
    // Counts one more entry to the area, and tells the server.
    void updateAdventureLimit(unsigned areaId);

    // Pays an area's price if the area has this `openType`, a define AREA_OPEN_TYPE_…: either for
    // the entry just finished, or for a period, unless one is still running. For a period, poll the
    // check once a frame: true when the payment has been reloaded from the server.
    void consumeAreaOpenItem(unsigned areaId, int openType);
    bool checkConsumeAreaOpenItem();

    // Call once a frame, for no screen awaits a run's entry and price. After a Retry the server may
    // have counted them twice: this then reloads what it has counted.
    void checkRunCosts();

    // --- Events. Poll each check once a frame: true when the reply has arrived.

    std::map<unsigned, EventPoints> eventRankingPoints;  // by ranking
    void selectEventRankingPoint() { _points.ask(); }
    bool checkSelectEventRankingPoint();

    EventSeries eventSeries;
    void selectEventSeriesData() { _series.ask(); }
    bool checkSelectEventSeriesData();

    std::map<unsigned, std::vector<EventRanking>> eventRankingLists;  // by ranking, once opened

    // --- Talks that wait to be shown, the oldest first

    std::deque<_OccurDialogData> occurDialogs;
    // Queue the talk for a dungeon's first clear, and the talks for the levels in a range.
    void checkDungeonClearDialog(unsigned dungeonId);
    void checkLvUpDialog(int firstLevel, int lastLevel);

    // --- The run

    // Records the parties and the player's state before the entry is paid for. The device saves
    // both, so that a run resumed after the game was closed has its original values.
    void setEntryData(int cost, bool twoParties);
    // The treasures of the stages before `endStage`; of all stages for 0.
    std::vector<GetTreasureData> getTreasureData(unsigned endStage) const;
    // Deletes the saved run from the device, once the run is over or given up.
    static void allDeleteAdventure();

private:
    static constexpr const char* kOpenScript = "/user_adventure_result/use_open_item.php";

    void read(const Reply& reply) override;
    void readDungeons(const Reply& reply);
    bool checkEventDungeonStateSelectRequestData();
    bool checkSelectAdventureLimit();
    // Grants the area's title, if it has one, the area is cleared, and the player lacks it.
    void addAreaTitle(unsigned areaId, bool isFirstClear);

    Exchange _eventDungeons{Request{.path = "/user_event_adventure/select.php",
                                    .tag = "EventDungeonStateSelect",
                                    .reply = Content::records(3, 3),
                                    .handles = {kAnyRefusal}}};
    Exchange _points{Request{.path = "/user_event_ranking/select.php",
                             .tag = "EventRankingSelect",
                             .reply = Content::counted(3, 3),
                             .ignoresCommonProcessing = true}};
    Exchange _series{Request{.path = "/user_event_series/select.php",
                             .tag = "EventSeriesSelect",
                             .reply = Content::counted(3, 3),
                             .ignoresCommonProcessing = true}};
    Exchange _limits{Request{.path = "/user_adventure_limit/select.php",
                             .tag = "UserAdventureLimitSelect",
                             .reply = Content::countedPieces(),
                             .ignoresCommonProcessing = true}};
    Exchange _opening{Request{.path = kOpenScript,
                              .tag = "UseAreaOpenItem",
                              .reply = Content::values(3),
                              .ignoresCommonProcessing = true,
                              .pays = true}};
    LoadQueue _paidTables;  // reloads the tables that the opening was paid from

    static Request runCost(const char* path, const char* tag);
    Exchange _entry{runCost("/user_adventure_limit/update.php", "UserAdventureLimitUpdate")};
    Exchange _entryPrice{runCost(kOpenScript, "UseAreaOpenItemEachTime")};
    LoadQueue _pricedTables;  // likewise, for a run
};
