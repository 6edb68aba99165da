#pragma once

#include <ctime>
#include <map>
#include <vector>

#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/GameData/EventAdventureData.h"
#include "GameLibs/GameData/EventDialogs.h"
#include "GameLibs/GameData/Records.h"

class UserData;

// The adventures that are on for a limited time. Their dungeons open when the list arrives.
class EventAdventure
{
public:
    void createEventData();
    // Poll once a frame: true when the events and their talks have arrived.
    bool checkEventAllRequestData(UserData& user, std::time_t now);
    // Whether an hour has begun since the list came: events begin with an hour.
    bool isOutdated(std::time_t now) const;

    // The events by area id. Looking up an event that isn't running gives an empty record.
    const std::map<unsigned, EventAdventureData>& records() const { return _eventData; }
    const EventAdventureData& getEventData(unsigned areaId) const
    {
        return valueAt(_eventData, areaId);
    }
    // The areas of the events that are open at `now`, and that the player hasn't used up.
    std::vector<unsigned> openAreas(const UserData& user, std::time_t now) const;
    // True when one of the open events belongs on the extra page.
    bool getExtraFlg(const UserData& user, std::time_t now) const;
    // Brings the next area into an event whose area the player has cleared. Call it after each
    // clear; any other area changes nothing.
    void checkClearReleaseDungeon(unsigned areaId, const UserData& user);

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
    void addEvent(const EventAdventureData& event, UserData& user);

    std::map<unsigned, EventAdventureData> _eventData;
    std::time_t _listedAt = 0;
    EventDialogs _eventDialog;
    std::vector<EventAdventureTradeData> _eventTrade;

    Exchange _list{"/event_adventure/list.php", "EventAdventure", Content::counted(2, 4)};
    Exchange _entry{"/user_event_adventure/check_event_entry.php", "EventAdventureEntry",
                    Content::none()};
    Exchange _trade{"/user_event_ranking/get_tradelist.php", "EventAdventureTrade",
                    Content::records(1, 4)};
};
