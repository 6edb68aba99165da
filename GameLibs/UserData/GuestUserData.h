#pragma once

#include <array>
#include <cstdint>
#include <ctime>
#include <string>

#include "GameLibs/UserData/UserMonsterData.h"
#include "GameLibs/UserData/UserWeaponData.h"

// The presents that a player wishes for, each "kind:id:amount", or "0" for none.
using Wishes = std::array<std::string, 3>;
inline const Wishes kNoWishes{"0", "0", "0"};

// Another player: a guest, a member of the union, or an applicant.
struct _GuestUserData
{
    std::uint32_t ownId = 0;
    std::string name;
    int level = 0;
    unsigned titleId = 0;

    unsigned leaderUniqueId = 0;
    _UserMonsterData leader;  // without its monster id until that is known
    _UserWeaponData weapon;   // the leader's
    _UserWeaponData guard;
    // The castle's steward, who helps out as a guest.
    bool isSteward() const { return leader.monsterId == 3; }
    int monstersQuestStep = 0;  // of the leader's family

    bool isFriend = false;
    std::array<int, 5> extensions{};  // making, box, gauge, making time, union
    std::time_t loginTime = 0;
    std::time_t guestTime = 0;  // when the player took this one along last
    bool loginLimit = false;
    Wishes wishes = kNoWishes;
    bool cheered = false;  // by the player
};
