#include "GameLibs/GameData/EventArchive.h"

#include "GameLibs/GameData/EventRows.h"

void EventArchive::createEventDataDamy()
{
    _list.ask();
}

bool EventArchive::checkEventAllRequestDataDamy()
{
    return checkEventRequestDataDamy() && _eventDialog.checkEventDialogData();
}

bool EventArchive::checkEventRequestDataDamy()
{
    return _list.check([this](const Reply& reply) {
        _eventData.clear();
        for (const Row& row : reply.listed(2)) {
            EventAdventureData event = readPastEvent(row);
            for (const auto& [id, changed] : event.talks) {
                if (!_eventDialog.loadEventDialog(id, changed))
                    _eventDialog.createEventDialogData(id, changed);
            }
            _eventData.insert_or_assign(event.id, std::move(event));
        }
    });
}
