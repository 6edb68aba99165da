#pragma once

#include <ctime>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "GameLibs/UserData/GuestUserData.h"
#include "GameLibs/UserData/StageResultData.h"
#include "GameLibs/UserData/TouchActionSettingData.h"

// What a monster was like when its party entered a dungeon.
struct EntryMonsterReserveData
{
    int level = 0;
    int exp = 0;
};

// What the player was like then.
struct EntrySnapshot
{
    int gold = 0;
    int level = 0;
    int exp = 0;
    int expTarget = 0;
    int actionPoints = 0;  // before the entry was paid for
    int actionPointMax = 0;
    int cost = 0;
    std::time_t recoveredAt = 0;
    int unionRoom = 0;
    int heroGauge = 0;
};

// What the adventure's screens, the battle and its results share.
struct UserAdventureData
{
    // --- How far the player has come

    std::set<unsigned> clearContinentIds;
    std::set<unsigned> clearAreaIds;
    std::map<unsigned, int> dungeonStates;  // defines USER_ADVENTURE_STATE_…; missing: not released

    // --- What the player has chosen on the way in

    unsigned selectContinentId = 0;
    unsigned selectAreaId = 0;
    unsigned selectDungeonId = 0;
    int background = 0;  // that a story scene returns to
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

    // --- What was fixed at the entry

    std::vector<StageResultData> stageResults;
    int entryNumber1 = 0;
    int entryNumber2 = 0;
    int hero = 0;            // not 0: the boss is a hero
    int stageBonusKind = 0;  // 4: attack counts half as much again
    std::string entryCode;   // goes back to the server at the end
    EntrySnapshot entrySnapshot;
    std::map<unsigned, EntryMonsterReserveData> entryMonsters;  // by unique id
    std::map<unsigned, EntryMonsterReserveData> subEntryMonsters;
    std::vector<TouchActionSettingData> touchActions;
    std::vector<TouchActionSettingData> subTouchActions;

    // --- What has come of it

    bool firstClear = false;
    bool givenUp = false;
    int endStage = 0;
    int goldResult = 0;
    bool dialogueAfter = false;
};
