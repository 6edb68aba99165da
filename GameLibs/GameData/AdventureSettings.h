#pragma once

#include <array>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "GameLibs/GameData/SettingRows.h"
#include "GameLibs/GameData/TimeWindow.h"

// The server's settings for the adventure, the workshop and the battle. Each kind is a table, which
// a function builds from the rows sent, as they apply at the current time.

// --- Campaigns

// The percentages of campaigns, by the id of their area or of their recipe in the workshop.
using ProbabilityTable = std::map<unsigned, int>;

// The value that a campaign changes in an area.
enum class AreaCampaign { ActionPoints, Drop, Hero, Exp, Gold, Conquest };
// The campaigns in the areas: for each kind of AreaCampaign, a table by area id.
struct AdventureSetting
{
    std::array<ProbabilityTable, 6> tables;

    // Returns 0 where there is no campaign.
    int find(AreaCampaign kind, unsigned area) const;
    // The ids of all areas that have a campaign.
    std::set<unsigned> areas() const;
    bool operator==(const AdventureSetting&) const = default;
};
AdventureSetting createDataAdventure(const SettingRows& rows, std::time_t now);

// The workshop's campaigns, a table for each row.
using MakeSetting = std::vector<ProbabilityTable>;
MakeSetting createDataMake(const SettingRows& rows, std::time_t now);

// The chance in percent that refining succeeds, indexed by the weapon's plus value.
struct RefineSetting
{
    std::vector<int> rates{100, 100, 100, 100, 50, 40, 30, 20, 10, 5};
    bool campaign = false;
    bool operator==(const RefineSetting&) const = default;
};
RefineSetting createDataRefine(const SettingRows& rows, std::time_t now);

// --- Battle

// Monsters that are stronger in an area.
struct TypePowerUp
{
    std::set<int> types;     // tribes
    std::set<unsigned> ids;  // groups of monsters
    TimeWindow window;
    int area = 0;
    int typeMode = 0;  // the tribes gain in: 1 attack, 2 defence, 3 both
    int idMode = 0;    // the same for the groups
    int typeRate = 0;  // the factor for the tribes; 0: none
    int idRate = 0;    // the same for the groups
    bool operator==(const TypePowerUp&) const = default;
};
std::vector<TypePowerUp> createDataTypePowerUp(const SettingRows& rows, std::time_t now);
// The power-up that applies to a battle in `area`; null when there is none.
const TypePowerUp* findPowerUp(const std::vector<TypePowerUp>& powerUps, int area, std::time_t now);

// A hero (kind 0) or rare monster (1) with a talk of its own in an area. Once the player has met
// it, a battle can skip the talk, and the picture book replays it.
struct _RareCharaList
{
    unsigned charaId = 0;
    unsigned areaId = 0;
    int rareKind = 0;
    bool operator==(const _RareCharaList&) const = default;
};
std::vector<_RareCharaList> createDataRareCharaList(const SettingRows& rows, std::time_t now);

// An area where the gauge fills faster and buttons cost less, all in percent.
struct _GageCostBonus
{
    int area = 0;
    int gauge = 0;
    int reduceAttacks = 0;  // and the hero's drink
    int reduceDrinks = 0;
    int reduceUr = 0;
    bool operator==(const _GageCostBonus&) const = default;
};
std::vector<_GageCostBonus> createDataGageCost(const SettingRows& rows, std::time_t now);
// The factor on the gauge's filling speed in `area`; 1 is normal.
float gaugeRate(const std::vector<_GageCostBonus>& bonuses, int area);
// The discount on buttons in `area`; of several entries the last one applies.
_GageCostBonus findCostBonus(const std::vector<_GageCostBonus>& bonuses, int area);

// The numbers of technical stages, where the player changes between two parties.
struct TechnicalSetting
{
    float changeLock = 1.0f;        // seconds until members can change again
    float recoveryInterval = 5.0f;  // seconds between recoveries of the waiting party
    float recoveryRate = 0.5f;      // percent of the hit points, for each recovery
    int hitDivisor = 1;             // enemy hits that make a turn, in every battle
    bool operator==(const TechnicalSetting&) const = default;
};
TechnicalSetting createDataTechnical(const SettingRows& rows, std::time_t now);

// The patterns of commands for a party's buttons, and the weight of each in thousandths.
struct CommandArray
{
    std::vector<unsigned> probability;
    std::vector<std::string> commandAllocation;
    bool operator==(const CommandArray&) const = default;
};
struct CommandSetting
{
    CommandArray common;
    std::map<unsigned, CommandArray> stages;  // by area

    // The area's own patterns, or else the common ones.
    const CommandArray& find(unsigned area) const;
    bool operator==(const CommandSetting&) const = default;
};
CommandSetting createDataCommandArray(const SettingRows& rows, std::time_t now);

// --- Actions that are free for a limited time

// A period in which skill changes, or recoveries of action points, are free.
struct _SkillChangeFree
{
    int id = 0;
    TimeWindow window;
    int value = 0;  // the number of free uses
    bool operator==(const _SkillChangeFree&) const = default;
};

std::vector<_SkillChangeFree> createDataSkillChange(const SettingRows& rows, std::time_t now);
// How many free skill changes are left for a player who has had `used` of them; 0: the next one
// costs a stone.
int freeSkillChangesLeft(const std::vector<_SkillChangeFree>& periods, int used, std::time_t now);

// The periods in which recovering action points is free.
struct ActptRecoverSetting
{
    std::vector<_SkillChangeFree> periods;
    int index = -1;  // the id of the current period, which a recovery sends along; -1: none

    // Sets `index` to the first period that holds `now`. Call it before the player sees a price.
    void selectUseActptRecover(std::time_t now);
    // True when recovery is free for a player who has had `used` free recoveries.
    bool isFree(int used) const;
    bool operator==(const ActptRecoverSetting&) const = default;
};
ActptRecoverSetting createDataActptRecover(const SettingRows& rows, std::time_t now);

// --- Event pages

// A period in which the event pages of some areas are closed.
struct TimelyData
{
    TimeWindow window;
    std::vector<unsigned> ids;
    bool operator==(const TimelyData&) const = default;
};
std::vector<TimelyData> createEventWebViewCloseFont(const SettingRows& rows, std::time_t now);
