#include "GameLibs/UserData/Rules/AdventureRules.h"

#include <algorithm>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/DefineData.h"
#include "engine/Log.h"

namespace {

constexpr unsigned kLastListedArea = 99999;  // higher ids belong to events

bool isLast(unsigned id, const std::vector<unsigned>& ids)
{
    return !ids.empty() && ids.back() == id;
}

bool isCleared(const _AreaData& area, const UserAdventureData& progress, unsigned dungeonId)
{
    if (area.clearKind == _AreaData::kLastDungeon) return isLast(dungeonId, area.dungeons);
    const int clear = define("USER_ADVENTURE_STATE_CLEAR");
    return area.clearKind == _AreaData::kEveryDungeon &&
           std::ranges::all_of(area.dungeons, [&](unsigned id) {
               return valueAt(progress.dungeonStates, id) == clear;
           });
}

bool isCleared(const ContinentData& continent, unsigned areaId)
{
    return continent.clearingArea ? continent.clearingArea == areaId
                                  : isLast(areaId, continent.areas);
}

}  // namespace

bool checkClearArea(UserAdventureData& progress, const MasterData& master, unsigned dungeonId)
{
    const _AreaData& area = master.areas.find(master.dungeons.find(dungeonId).area);
    if (isLast(dungeonId, area.dungeons)) {
        for (const auto& [id, continent] : master.continents.records()) {
            if (isCleared(continent, area.id)) progress.clearContinentIds.insert(id);
        }
    }
    return isCleared(area, progress, dungeonId) && progress.clearAreaIds.insert(area.id).second;
}

std::vector<unsigned> openContinents(const UserAdventureData& progress, const MasterData& master)
{
    std::vector<unsigned> open(progress.clearContinentIds.begin(),
                               progress.clearContinentIds.end());
    if (open.empty()) return {1};
    // The next continent opens with its first dungeon.
    const unsigned gate = master.continents.find(open.back()).clearingArea;
    const std::vector<unsigned>& dungeons = master.areas.find(gate + 1).dungeons;
    const unsigned next = dungeons.empty() ? 0 : dungeons.front();
    const int state = valueAt(progress.dungeonStates, next);
    engine::log("releaseID:%d", static_cast<int>(gate));
    engine::log("lastContinentID:%d", static_cast<int>(open.back()));
    engine::log("nextDungeonID:%d", static_cast<int>(next));
    engine::log("nextDungeonState:%d", state);
    const bool isKnown = master.continents.find(open.back() + 1).id != 0;
    if (isKnown && gate != 0 && next != 0 && state != 0) open.push_back(open.back() + 1);
    return open;
}

std::vector<unsigned> openAreas(const UserAdventureData& progress, const MasterData& master,
                                unsigned continentId)
{
    const std::vector<unsigned>& all = master.continents.find(continentId).areas;
    const auto isHere = [&](unsigned id) {
        return std::ranges::count(all, id) > 0 && master.areas.find(id).id != 0;
    };

    std::vector<unsigned> open;
    unsigned last = master.continents.find(continentId - 1).lastArea;
    for (const unsigned id : progress.clearAreaIds) {
        if (id > kLastListedArea || !isHere(id)) continue;
        open.push_back(id);
        last = id;
    }
    const bool leadsOn = last == 0 || master.areas.find(last).finalDungeon != 0;
    if (leadsOn && isHere(last + 1)) open.push_back(last + 1);
    if (open.empty() && !all.empty()) open.push_back(all.front());
    return open;
}
