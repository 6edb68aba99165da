#pragma once

#include <ctime>
#include <vector>

#include "GameLibs/UserData/Records/PartyData.h"
#include "GameLibs/UserData/Rules/AreaRules.h"

class UserData;

// Whether the selected party and the chosen guest may leave for the chosen dungeon.

// The area of the chosen dungeon; an empty record in a monsters' quest, which lies in none.
const _AreaData& chosenArea(const UserData& user);
// A locked slot doesn't count as empty.
bool hasEmptySlot(const _PartyData::Row& row);
// True when both the area and the dungeon are fought with two parties.
bool offersSubParty(const UserData& user);

// The first obstacle to leaving, and the parties that would leave.
struct StartVerdict
{
    enum Obstacle {
        None,
        // Obstacles that forbid leaving.
        QuestMemberMissing,
        MemberRestricted,
        AreaTimeUp,
        // Obstacles that the player may accept in a popup.
        NoSubLeader,
        EmptyMainSlot,
        EmptySubSlot
    };
    Obstacle obstacle = None;
    bool useSubParty = false;
    // The refused members; or the monsters of which the quest wants one in the party.
    std::vector<RestrictData> monsters = {};
};
StartVerdict checkStart(const UserData& user, std::time_t now);

// The sum of the event's boosts of the members and the guest.
int eventBoost(const UserData& user, const EventAdventureData& event);
