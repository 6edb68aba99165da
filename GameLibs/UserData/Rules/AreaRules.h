#pragma once

#include <ctime>
#include <optional>
#include <vector>

#include "Classes/MasterData/AreaData.h"
#include "Classes/MasterData/CharacterData.h"
#include "GameLibs/GameData/AdventureSettings.h"
#include "GameLibs/GameData/EventAdventureData.h"

class UserData;

// The conditions for entering an area: action points, fitting members and a price for opening it.
// Also the next stage of a series.

// --- Action points

// A dungeon's cost after its area's action-point campaign in percent, and the pack's rate in
// thousandths; 0 is none.
int calculateUseActpt(int campaign, int packRate, int cost);

// --- Member restrictions

bool hasMemberRestrict(const _AreaData& area);
// True when the area's restriction by tribe, rarity or level refuses this monster.
bool breaksMemberRestrict(const _AreaData& area, const _CharacterData& monster, int level);

// A member that the area refuses, for its icon.
struct RestrictData
{
    unsigned monsterId = 0;
    unsigned styleId = 0;
    bool operator==(const RestrictData&) const = default;
};
// The refused members of the selected party, slot by slot, and the chosen guest last.
std::vector<RestrictData> checkMemberRestrict(const UserData& user, const _AreaData& area,
                                              bool withSubParty);

// --- Series

// The stage of a series' group that is offered after `clears` runs.
struct SeriesStage
{
    unsigned dungeonId = 0;
    unsigned number = 0;  // from 1
    unsigned length = 0;
    bool isRepeated = false;  // the group has been played to its end
    bool operator==(const SeriesStage&) const = default;
};
// Nothing when the group is unknown, or finished in a series that neither repeats it nor keeps its
// last stage.
std::optional<SeriesStage> findSeriesStage(const EventAdventureData& series, unsigned group,
                                           unsigned clears);
// The id of the talk of the step that was cleared last; 0 when there is none.
unsigned findSeriesTalk(const EventAdventureData& series, unsigned group, unsigned clears);

// --- Opening

// How much of one of an area's opening costs the player has, and how much is needed.
struct OpenCost
{
    int held = 0;
    int needed = 0;
    bool isShort() const { return held < needed; }
};
// Nothing for a cost that the game doesn't check, such as a weapon.
std::optional<OpenCost> findOpenCost(const UserData& user, const Goods& cost);
bool canPayOpenCost(const UserData& user, const _AreaData& area);
// The end of the time for which the player has opened the area, which may be past.
std::optional<std::time_t> openedUntil(const UserData& user, const _AreaData& area);
// False when the entries are used up, the price can't be paid, or the opened time is over.
bool canEnterArea(const UserData& user, const _AreaData& area, std::time_t now);

// --- Type bonus

// The bonus that the lists announce; null when there is none. Unlike findPowerUp(), which the
// battle uses, this excludes the window's last second.
const TypePowerUp* findTypeBonus(const std::vector<TypePowerUp>& bonuses, unsigned areaId,
                                 std::time_t now);
