#pragma once

#include <map>

#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/GameData/EventAdventureData.h"
#include "GameLibs/GameData/EventDialogs.h"

// All past and present events with their talks, for the picture book.
class EventArchive
{
public:
    void createEventDataDamy();
    // Poll once a frame: true when the events and their talks have arrived.
    bool checkEventAllRequestDataDamy();

    // The events by the id of their first area.
    const std::map<unsigned, EventAdventureData>& records() const { return _eventData; }
    const std::vector<_DialogData>& getEventDialogData(unsigned id, unsigned scene) const
    {
        return _eventDialog.find(id, scene);
    }

private:
    bool checkEventRequestDataDamy();

    std::map<unsigned, EventAdventureData> _eventData;
    EventDialogs _eventDialog;
    Exchange _list{"/event_adventure/all_list.php", "EventAdventureDamy", Content::counted(2, 1)};
};
