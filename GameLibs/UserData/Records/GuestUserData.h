#pragma once

#include <array>
#include <cstdint>
#include <ctime>
#include <string>

#include "GameLibs/UserData/Records/UserMonsterData.h"
#include "GameLibs/UserData/Records/UserWeaponData.h"

// The presents that a player wishes for, each "kind:id:amount", or "0" for none.
using Wishes = std::array<std::string, 3>;
inline const Wishes kNoWishes{"0", "0", "0"};

// Another player: a guest, a member of the union, or an applicant.
struct _GuestUserData
{
    // The monster id of the castle's steward, who helps out as a guest.
    static constexpr unsigned kSteward = 3;

    std::uint32_t ownId = 0;
    std::string name;
    int level = 0;
    unsigned titleId = 0;

    // The monster that leads the other player's party, with its equipment
    unsigned leaderUniqueId = 0;
    _UserMonsterData leader;  // empty until it is loaded
    _UserWeaponData atkWeapon;
    _UserWeaponData defWeapon;
    int monstersQuestStep = 0;  // in the quest of the leader's family

    bool friendFlag = false;  // a member of the player's union
    std::time_t loginTime = 0;
    std::time_t guestTime = 0;    // when the player last took this player as a guest
    bool loginLimitFlag = false;  // has logged in lately
    Wishes presents = kNoWishes;
    bool replyFlag = false;  // the player has cheered this player

    bool isSteward() const { return leader.monsterId == kSteward; }
};
