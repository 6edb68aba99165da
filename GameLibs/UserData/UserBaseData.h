#pragma once

#include <array>
#include <cstdint>
#include <ctime>
#include <string>

// The five things that stones extend, in the order in which the player's levels of them are kept.
enum class Extension { MakeSlots, MonsterBox, MakeTime, Gauge, Union };

// The player's own record.
struct _UserBaseData
{
    std::string userAgent;  // what the phone calls itself; with the id, the key to the account
    std::uint32_t ownId = 0;

    // What screens show and spend
    std::string name;
    int paidStones = 0;
    int freeStones = 0;
    int gold = 0;
    int souls = 0;
    int medals = 0;
    int guestReward = 0;  // earned as somebody's guest
    unsigned titleId = 0;
    unsigned avatarId = 0;
    int sellCount = 0;  // weapons sold in the workshop

    int level = 0;
    int exp = 0;        // since the last level
    int expTarget = 0;  // up to the next
    int actionPoints = 0;
    int actionPointMax = 0;
    std::time_t recoveredAt = 0;  // when an action point has come back last
    int unionRoom = 0;            // by level, without the extension
    int heroGauge = 0;            // by level
    std::array<int, 5> extensions{};

    int extension(Extension kind) const { return extensions[static_cast<std::size_t>(kind)]; }

    // What the server counts for the player
    int loginDays = 0;   // in a row
    int loginCount = 0;  // column 9: 3 complete a panel mission
    int materialSpins = 0;
    int freeGoldSummons = 0;
    int loginStamp = 0;  // not 0: one is due
    int freeHeals = 0;
    int freeStyleChanges = 0;
    int freeSkillChanges = 0;
    std::time_t registeredAt = 0;
    std::time_t date12 = 0;
    int data16 = 0;
    std::time_t date17 = 0;
    int data18 = 0;
    int data19 = 0;
    int data22 = 0;
    int data29 = 0;
    int data30 = 0;
};

// How far the player has come in learning the game.
struct TutorialData
{
    int number = 0;  // 0: not begun, 7: everything has been shown
    unsigned flags = 0;
    unsigned missions = 0;  // of the panel
    unsigned beginner = 0;
};
