#pragma once

#include <array>
#include <cstdint>
#include <ctime>
#include <string>

// The player, as the server keeps them. Names of server columns stand where no screen gives them a
// meaning.
struct _UserBaseData
{
    // What the player has had extended, and how far.
    enum Extension { kMake, kMonsterBox, kShorten, kGauge, kUnion, kExtensions };

    std::string userAgent;  // what the phone calls itself in requests
    std::uint32_t ownId = 0;
    std::string name;

    int paidStones = 0;
    int freeStones = 0;
    int gold = 0;
    int souls = 0;
    int loginMedals = 0;  // spins of the log-in slot
    int materialSpins = 0;
    int guestReward = 0;  // points earned as another player's guest

    int level = 0;
    int exp = 0;  // inside this level
    int expTarget = 0;
    int actionPoints = 0;
    int actionPointMax = 0;
    std::time_t lastRecovery = 0;  // when the next action point began to come back
    int unionMax = 0;              // members, by level alone
    int gaugeMax = 0;              // the hero's gauge, by level alone
    std::array<std::uint16_t, kExtensions> extensions{};

    int titleId = 0;
    int avatarId = 0;
    int sellCount = 0;  // of things from the workshop

    int freeGoldSummons = 0;
    int freeStyleChanges = 0;
    int freeSkillChanges = 0;
    int freeHeals = 0;  // taken so far

    int loginDays = 0;  // one after the other
    int loginDaysInAll = 0;
    int missionLogins = 0;
    int loginStamp = 0;          // not 0 while one is due
    std::time_t registered = 0;  // the start of a beginner's time

    std::time_t data12 = 0;
    int data16 = 0;
    std::time_t data17 = 0;
    int data18 = 0;
    int data19 = 0;
    int data22 = 0;
    int data30 = 0;
};
