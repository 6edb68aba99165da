#pragma once

#include <array>
#include <cstdint>
#include <ctime>
#include <string>

#include "Classes/MasterData/LevelData.h"

// The player's own record.
struct _UserBaseData
{
    std::string userAgent;  // with ownId, the key to the account
    std::uint32_t ownId = 0;

    // Values that screens show and spend
    std::string name;
    int paidStones = 0;
    int freeStones = 0;
    int gold = 0;
    int souls = 0;
    int medals = 0;
    int guestReward = 0;  // gold earned as another player's guest
    unsigned titleId = 0;
    unsigned avatarId = 0;
    int sellCount = 0;  // items sold in the workshop

    int level = 0;
    int exp = 0;  // since the last level
    int actionPoints = 0;
    int actionPointMax = 0;
    std::time_t recoveredAt = 0;      // start of the running recovery interval
    std::array<int, 5> extensions{};  // levels, by ExtensionKind

    int stones() const { return paidStones + freeStones; }
    int extension(ExtensionKind kind) const { return extensions[static_cast<std::size_t>(kind)]; }

    // Counters kept by the server
    int loginDays = 0;   // in a row
    int loginCount = 0;  // three log-ins achieve a panel mission
    int materialSpins = 0;
    int freeGoldSummons = 0;   // still left
    int loginStamp = 0;        // the kind of the stamp that is due; 0: none
    int freeHeals = 0;         // already used
    int freeStyleChanges = 0;  // still left
    int freeSkillChanges = 0;  // already used
    std::time_t registeredAt = 0;
    int stampDay = 0;   // today's cell of the stamp card, from 1
    int bonusDays = 0;  // compared with the days of the bonus for log-ins in a row
    int daysSinceStart = 0;
};
