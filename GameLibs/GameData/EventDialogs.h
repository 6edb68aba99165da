#pragma once

#include <ctime>
#include <map>
#include <vector>

#include "Classes/MasterData/DialogData.h"
#include "GameLibs/Core/HttpConnection.h"

// What is said at events: by the id of a talk, the lines of its scenes. The device keeps them.
class EventDialogs
{
public:
    // From the server. The device remembers since when they are so, if that is known.
    void createEventDialogData(unsigned id, std::time_t changed = 0);
    // Once a frame: true when all that were asked for have come.
    bool checkEventDialogData();
    // From the device; false when it has none, or had them before the last change.
    bool loadEventDialog(unsigned id, std::time_t changed);

    // Held here, or on its way.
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
