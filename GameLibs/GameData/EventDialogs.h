#pragma once

#include <ctime>
#include <map>
#include <vector>

#include "Classes/MasterData/DialogData.h"
#include "GameLibs/Core/HttpConnection.h"

// The talks of events: by talk id, the lines of each scene. The device caches them.
class EventDialogs
{
public:
    // Requests a talk from the server. The device stores it with the time `changed`, if that is
    // known.
    void createEventDialogData(unsigned id, std::time_t changed = 0);
    // Poll once a frame: true when all requested talks have arrived.
    bool checkEventDialogData();
    // Loads a talk from the device; false when the device has no copy, or one older than `changed`.
    bool loadEventDialog(unsigned id, std::time_t changed);

    // True when the talk is loaded or has been requested.
    bool isKnown(unsigned id) const { return _asked.contains(id) || _talks.contains(id); }
    const std::vector<_DialogData>& find(unsigned id, unsigned scene) const;

private:
    struct Asked
    {
        Exchange exchange;
        std::time_t changed = 0;
    };

    std::map<unsigned, Asked> _asked;
    std::map<unsigned, Talks> _talks;
};
