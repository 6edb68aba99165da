#include "GameLibs/GameData/EventArchive.h"

#include "GameLibs/GameData/EventRows.h"

void EventArchive::createEventData()
{
    _list.ask();
}

bool EventArchive::checkEventAllRequestData()
{
    const bool hasList = _list.check([this](const Reply& reply) {
        _events.clear();
        for (const Row& row : reply.listed(2)) {
            EventAdventureData event = readPastEvent(row);
            for (const auto& [id, changed] : event.talks) {
                if (!_dialogs.loadEventDialog(id, changed))
                    _dialogs.createEventDialogData(id, changed);
            }
            _events.insert_or_assign(event.id, std::move(event));
        }
    });
    return hasList && _dialogs.checkEventDialogData();
}
