#pragma once

#include <vector>

#include "GameLibs/UserData/Records/PartyData.h"

class UserData;
struct TypePowerUp;

enum class PartyScope { Selected, All };
// Unique ids in slot order, main rows before sub rows; each monster once.
std::vector<unsigned> partyMembers(const _PartyData& parties, PartyScope scope);
bool isPartyMember(const _PartyData& parties, PartyScope scope, unsigned uniqueId);

// The figures that the status popup shows for one row of the selected party.
struct PartyFigures
{
    int averageLevel = 0;
    int attack = 0;
    int defence = 0;
    int gauge = 0;         // the size of the hero's gauge
    float gaugeSpeed = 0;  // a factor, cut after two decimals
    float fieldSkill = 0;  // the same
};
// `withGuest` counts the adventure's guest: its power and its equipment.
PartyFigures partyFigures(const UserData& user, bool subRow, bool withGuest = false,
                          const TypePowerUp* powerUp = nullptr);
