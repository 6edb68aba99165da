#pragma once

#include <ctime>
#include <map>
#include <vector>

#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/GameData/EventAdventureData.h"
#include "GameLibs/GameData/EventDialogs.h"
#include "GameLibs/GameData/Records.h"

class UserData;

// The adventures that are on for a limited time. The list is loaded at the start, with each new day
// and on the way into an event's dungeon.
class EventAdventure
{
public:
    void createEventData();
    // Poll once a frame: true when the events and the talks of the running ones have arrived.
    bool checkEventAllRequestData(UserData& user, std::time_t now);
    // Works out anew which of the listed events run at `now`, and opens their first dungeons. Only
    // for screens that list or announce events: a run keeps its own event, even if that has ended.
    void update(UserData& user, std::time_t now);

    // The running events by area id. Looking up any other event gives an empty record.
    const std::map<unsigned, EventAdventureData>& records() const { return _eventData; }
    const EventAdventureData& getEventData(unsigned areaId) const
    {
        return valueAt(_eventData, areaId);
    }
    // The areas of the events that are open at `now`, and that the player hasn't used up.
    std::vector<unsigned> openAreas(const UserData& user, std::time_t now) const;
    // True when one of the open events belongs on the extra page.
    bool getExtraFlg(const UserData& user, std::time_t now) const;

    // The lines of a talk's scene: 1 at the entry, 2 before the boss, 3 afterwards, 4 with a hero,
    // 5 with a rare monster. A series has a talk for each play of a stage; any other event has one
    // talk, with the event's id.
    const std::vector<_DialogData>& getEventDialogData(unsigned id, unsigned scene) const
    {
        return _eventDialog.find(id, scene);
    }

    // Requests the trades that a ranking's points buy. They replace the previous ranking's trades.
    void createEventAdventureTradeData(unsigned rankingId);
    bool checkEventAdventureTradeData();
    const std::vector<EventAdventureTradeData>& trades() const { return _eventTrade; }

private:
    bool checkEventRequestData(UserData& user, std::time_t now);
    void requestTalks();
    void addEvent(const EventAdventureData& event, UserData& user);
    // Brings the next area into an event whose area the player has cleared.
    void checkClearReleaseDungeon(const EventAdventureData& event, const UserData& user);

    std::vector<EventAdventureData> _listed;  // all that the server has sent, also those to come
    std::map<unsigned, EventAdventureData> _eventData;
    EventDialogs _eventDialog;
    std::vector<EventAdventureTradeData> _eventTrade;

    Exchange _list{"/event_adventure/list.php", "EventAdventure", Content::counted(2, 4)};
    Exchange _entry{"/user_event_adventure/check_event_entry.php", "EventAdventureEntry",
                    Content::none()};
    Exchange _trade{"/user_event_ranking/get_tradelist.php", "EventAdventureTrade",
                    Content::records(1, 4)};
};
