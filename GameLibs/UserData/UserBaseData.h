#pragma once

#include <array>
#include <bitset>
#include <cstdint>
#include <ctime>
#include <string>

#include "Classes/MasterData/LevelData.h"

// The player's own record.
struct _UserBaseData
{
    std::string userAgent;  // what the phone calls itself; with the id, the key to the account
    std::uint32_t ownId = 0;

    // Values that screens show and spend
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
    int exp = 0;  // since the last level
    int actionPoints = 0;
    int actionPointMax = 0;
    std::time_t recoveredAt = 0;  // when an action point has come back last
    std::array<int, 5> extensions{};

    int stones() const { return paidStones + freeStones; }
    int extension(ExtensionKind kind) const { return extensions[static_cast<std::size_t>(kind)]; }

    // Counters kept by the server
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

// How far the player has come in learning the game. The server keeps the sets as base-2 digits.
struct TutorialData
{
    // The bits of `beginner`. Each ends an offer for beginners.
    enum BeginnerFlag { SuperRareDrawn, StoneBonusTold, PackBought };

    static constexpr int kDone = 7;
    bool isDone() const { return number >= kDone; }

    int number = 0;  // of the last lesson; 0: not begun
    std::bitset<32> flags;
    std::bitset<9> missions;  // of the panel
    std::bitset<32> beginner;

    // True when the tutorial has opened this footer button, 1 to 5.
    bool opensFooterButton(int button) const
    {
        constexpr std::array<int, 5> kFrom = {1, 1, 4, 7, 6};
        return number >= kFrom.at(static_cast<std::size_t>(button - 1));
    }
};
