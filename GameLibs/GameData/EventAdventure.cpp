#include "GameLibs/GameData/EventAdventure.h"

#include <algorithm>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/GameData/EventRows.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Log.h"

namespace {

bool isSeries(const EventAdventureData& event)
{
    return event.kind == define("EVENT_FLG_SERIES");
}

bool isRunning(const EventAdventureData& event, std::time_t now)
{
    return !event.guerrillaWindows.empty() || event.window.holdsToEnd(now);
}

bool isListed(const EventAdventureData& event, std::time_t now)
{
    return isRunning(event, now) || (event.trade && event.tradeWindow.holdsToEnd(now));
}

bool isPlayed(const EventAdventureData& event, const UserAdventure& adventure)
{
    const EventSeries::Stages& played = valueAt(adventure.eventSeries.clears, event.id);
    return std::ranges::all_of(event.seriesStages, [&played](const auto& entry) {
        const auto& [number, stage] = entry;
        return valueAt(played, number) >= stage.stageCount;
    });
}

bool isOpen(const EventAdventureData& event, const UserAdventure& adventure, std::time_t now)
{
    if (isSeries(event) && event.seriesMode == EventAdventureData::Disappears &&
        isPlayed(event, adventure))
        return false;
    const auto isNow = [now](const TimeWindow& window) { return window.holdsToEnd(now); };
    return adventure.hasEntriesLeft(event.id) &&
           (event.guerrillaWindows.empty() || std::ranges::any_of(event.guerrillaWindows, isNow));
}

// The dungeons that are open when the event begins. A clear opens more.
std::vector<unsigned> firstDungeons(const EventAdventureData& event, const _AreaData& area)
{
    std::vector<unsigned> dungeons;
    for (const auto& [number, stage] : event.seriesStages) {
        const std::size_t count = std::min<std::size_t>(stage.stageCount, stage.dungeonIds.size());
        dungeons.insert(dungeons.end(), stage.dungeonIds.begin(), stage.dungeonIds.begin() + count);
    }
    if (isSeries(event)) return dungeons;
    dungeons = area.dungeons;
    if (area.clearKind == _AreaData::kLastDungeon && !dungeons.empty()) dungeons.resize(1);
    return dungeons;
}

}  // namespace

void EventAdventure::createEventData()
{
    _list.ask();
}

bool EventAdventure::checkEventAllRequestData(UserData& user, std::time_t now)
{
    const bool hasList = checkEventRequestData(user, now);
    const bool hasTalks = _eventDialog.checkEventDialogData();
    return _entry.check() && hasList && hasTalks;
}

bool EventAdventure::checkEventRequestData(UserData& user, std::time_t now)
{
    return _list.check([&](const Reply& reply) {
        _listed.clear();
        for (const Row& row : reply.listed(2)) {
            _listed.push_back(readEvent(row));
        }
        update(user, now);
        requestTalks();
        if (reply.number(1) > 0) _entry.ask();
    });
}

void EventAdventure::requestTalks()
{
    for (const auto& [id, event] : _eventData) {
        for (const auto& [talk, changed] : event.talks) {
            // The talks of a series never change, so known ones aren't requested again.
            if (!isSeries(event) || !_eventDialog.isKnown(talk))
                _eventDialog.createEventDialogData(talk);
        }
    }
}

void EventAdventure::update(UserData& user, std::time_t now)
{
    _eventData.clear();
    for (const EventAdventureData& event : _listed) {
        const bool hasArea = user.master.areas.find(event.id).id != 0;
        // An area's next event may stand in the list already, and its hours count on any day.
        const bool hidesPresent =
            !event.window.holdsToEnd(now) && getEventData(event.id).window.holdsToEnd(now);
        if (hasArea && isListed(event, now) && !hidesPresent) addEvent(event, user);
    }
    // Only now, for an area with a row of its own keeps that.
    for (const auto& [id, event] : _eventData) {
        if (isRunning(event, now) && !isSeries(event) &&
            user.master.areas.find(id).clearKind == _AreaData::kLastDungeon)
            checkClearReleaseDungeon(event, user);
    }
}

// Keeps the event and opens its first dungeons.
void EventAdventure::addEvent(const EventAdventureData& event, UserData& user)
{
    _eventData.insert_or_assign(event.id, event);
    const _AreaData& area = user.master.areas.find(event.id);
    for (const unsigned dungeon : firstDungeons(event, area)) {
        if (user.adventure.dungeonState(dungeon) != 0) continue;
        user.adventure.setDungeonState(dungeon, define("USER_ADVENTURE_STATE_NEW"));
    }
}

void EventAdventure::checkClearReleaseDungeon(const EventAdventureData& event, const UserData& user)
{
    const AreaMaster& areas = user.master.areas;
    for (unsigned id = event.id;; ++id) {
        const unsigned last = areas.find(id).finalDungeon;
        if (last == 0 || !user.adventure.isCleared(last)) return;
        const unsigned next = id + 1;
        if (areas.find(next).id == 0) return;
        EventAdventureData follower;
        follower.id = next;
        follower.window = event.window;
        follower.talks[next] = 0;
        _eventData.emplace(next, follower);
    }
}

std::vector<unsigned> EventAdventure::openAreas(const UserData& user, std::time_t now) const
{
    std::vector<unsigned> areas;
    for (const auto& [id, event] : _eventData) {
        if (isOpen(event, user.adventure, now)) areas.push_back(id);
    }
    return areas;
}

bool EventAdventure::getExtraFlg(const UserData& user, std::time_t now) const
{
    return std::ranges::any_of(openAreas(user, now),
                               [&](unsigned id) { return user.master.areas.find(id).extra; });
}

// --- Trade

void EventAdventure::createEventAdventureTradeData(unsigned rankingId)
{
    engine::log("create event adventure trade");
    _trade.ask("&event_id=" + std::to_string(rankingId));
}

bool EventAdventure::checkEventAdventureTradeData()
{
    return _trade.check([this](const Reply& reply) {
        _eventTrade.clear();
        for (const Row& row : reply.records(1)) {
            _eventTrade.push_back({
                .listId = row.number(3),
                .kind = row.number(0),
                .id = row.id(1),
                .price = row.number(2),
            });
        }
    });
}
