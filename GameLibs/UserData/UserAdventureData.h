#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "GameLibs/UserData/GuestUserData.h"
#include "GameLibs/UserData/StageResultData.h"
#include "GameLibs/UserData/TouchActionSettingData.h"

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
    bool eventArea = false;
    _GuestUserData guestData;
    int partyCount = 1;
    bool useSubParty = false;
    int partyChange = 0;  // party screens are open from the start check; 2: one has arrived

    bool monstersQuest = false;
    unsigned monstersQuestTribe = 0;
    unsigned monstersQuestDifficulty = 0;
    unsigned monstersQuestStage = 0;

    // How far lists were scrolled
    std::optional<float> continentListOffset;
    std::optional<float> eventListOffset;
    std::optional<float> guestListOffset;
    std::map<unsigned, float> areaListOffsets;     // by continent
    std::map<unsigned, float> dungeonListOffsets;  // by area

    // --- Values fixed at the entry

    std::vector<StageResultData> stageResults;
    int entryNumber1 = 0;
    int entryNumber2 = 0;
    int hero = 0;            // not 0: the boss is a hero
    int stageBonusKind = 0;  // 4: attack counts half as much again
    std::string entryCode;   // goes back to the server at the end
    EntrySnapshot entrySnapshot;
    EntryMonsters entryMonsters;
    EntryMonsters subEntryMonsters;
    std::vector<TouchActionSettingData> touchActions;
    std::vector<TouchActionSettingData> subTouchActions;

    // --- The run's results

    bool firstEntry = false;  // nobody had set foot in there before
    bool firstClear = false;
    int clearStoneNum = 0;        // the stones for that
    bool areaFinalClear = false;  // an area is done, and the way leads on
    bool givenUp = false;
    int endStage = 0;
    int goldResult = 0;
    bool dialogueAfter = false;
};
