#pragma once

#include <map>

#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/GameData/EventAdventureData.h"
#include "GameLibs/GameData/EventDialogs.h"

// All past and present events with their talks, for the picture book.
class EventArchive
{
public:
    void createEventData();
    // Poll once a frame: true when the events and their talks have arrived.
    bool checkEventAllRequestData();

    // The events by the id of their first area.
    const std::map<unsigned, EventAdventureData>& records() const { return _events; }
    const std::vector<_DialogData>& getEventDialogData(unsigned id, unsigned scene) const
    {
        return _dialogs.find(id, scene);
    }

private:
    std::map<unsigned, EventAdventureData> _events;
    EventDialogs _dialogs;
    Exchange _list{"/event_adventure/all_list.php", "EventAdventureDamy"};
};
