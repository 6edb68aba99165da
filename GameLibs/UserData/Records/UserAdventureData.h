#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "GameLibs/UserData/Records/GuestUserData.h"
#include "GameLibs/UserData/Records/StageResultData.h"
#include "GameLibs/UserData/Records/TouchActionSettingData.h"

// A monster's state when its party entered a dungeon.
struct EntryMonsterReserveData
{
    int level = 0;
    int exp = 0;
};

// A party, by unique id.
using EntryMonsters = std::map<unsigned, EntryMonsterReserveData>;

// The player's state on entering a dungeon. The device saves it byte for byte.
struct EntrySnapshot
{
    std::int32_t gold = 0;
    std::int32_t level = 0;
    std::int32_t exp = 0;
    std::int32_t expTarget = 0;
    std::int32_t actionPoints = 0;  // before the entry was paid for
    std::int32_t actionPointMax = 0;
    std::int32_t cost = 0;
    std::uint32_t recoveredAt = 0;
    std::int32_t unionRoom = 0;
    std::int32_t heroGauge = 0;
};

// The bonus that the server may give a run, by its number.
enum class StageBonus { None, Experience, Gold, Treasure, Attack, HitPoints, Gauge };
// None for a number that the game doesn't know.
constexpr StageBonus stageBonusOf(int number)
{
    const auto bonus = static_cast<StageBonus>(number);
    return bonus >= StageBonus::None && bonus <= StageBonus::Gauge ? bonus : StageBonus::None;
}

// The state shared by the adventure's screens, the battle and its results.
struct UserAdventureData
{
    // --- How far the player has come

    std::set<unsigned> clearContinentIds;
    std::set<unsigned> clearAreaIds;
    std::map<unsigned, int> dungeonStates;  // defines USER_ADVENTURE_STATE_…; missing: not released

    // --- The player's choices before entering a dungeon

    unsigned selectContinentId = 0;  // also the number of its background
    unsigned selectAreaId = 0;
    unsigned selectDungeonId = 0;
    bool eventDungeonFlag = false;  // the area belongs to an event
    _GuestUserData guestData;
    bool useSubParty = false;
    bool partyChange = false;  // the start check has led to the party screens

    bool monstersQuestFlag = false;  // the dungeon is a stage of a monsters' quest
    unsigned monstersQuestTribe = 0;
    unsigned monstersQuestDifficulty = 0;
    unsigned monstersQuestStage = 0;

    // How far the lists are scrolled down, in points.
    float continentListDepth = 0;
    std::array<float, 2> eventListDepths{};       // the events, the extra areas
    std::map<unsigned, float> areaListDepths;     // by continent
    std::map<unsigned, float> dungeonListDepths;  // by area

    // --- Values fixed at the entry

    std::vector<StageResultData> stageResults;
    int partyExp = 0;  // the experience that the main party earns
    int subPartyExp = 0;
    bool bossIsHero = false;
    StageBonus stageBonus = StageBonus::None;
    std::string entryCode;  // see RunCode.h
    EntrySnapshot entrySnapshot;
    EntryMonsters entryMonsters;
    EntryMonsters subEntryMonsters;
    std::vector<TouchActionSettingData> touchActions;
    std::vector<TouchActionSettingData> subTouchActions;

    // --- The run's results

    bool firstEntryFlag = false;  // the player had never entered this dungeon
    bool firstClear = false;
    int clearStoneNum = 0;            // the stones for the first clear
    bool clearStonesLoaded = false;   // they came with the player's record already
    bool areaFinalClearFlag = false;  // the run has cleared an area that opens the next one
    bool givenUp = false;
    int endStage = 0;
    bool dialogueAfter = false;  // the dungeon's own talk follows the results
};
