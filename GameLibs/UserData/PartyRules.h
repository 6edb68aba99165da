#pragma once

#include <vector>

#include "GameLibs/UserData/PartyData.h"

class UserData;
struct TypePowerUp;

inline constexpr int kLockedSlot = -1;

// The unique id of the monster in a party's slot; 0 for an empty or a locked one.
constexpr unsigned memberIn(int slot)
{
    return slot > 0 ? static_cast<unsigned>(slot) : 0;
}

enum class PartyScope { Selected, All };
// Unique ids in slot order, main rows before sub rows; each monster once.
std::vector<unsigned> partyMembers(const _PartyData& parties, PartyScope scope);
bool isPartyMember(const _PartyData& parties, PartyScope scope, unsigned uniqueId);

// What the status popup says about one row of the selected party.
struct PartyFigures
{
    int averageLevel = 0;
    int attack = 0;
    int defence = 0;
    int gauge = 0;         // the size of the hero's gauge
    float gaugeSpeed = 0;  // cut after two decimals, like the next
    float fieldSkill = 0;
};
// `withGuest` counts the adventure's guest: its power, and what it carries.
PartyFigures partyFigures(const UserData& user, bool subRow, bool withGuest = false,
                          const TypePowerUp* powerUp = nullptr);
