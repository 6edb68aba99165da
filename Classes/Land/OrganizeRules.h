#pragma once

#include <vector>

#include "GameLibs/UserData/Records/PartyData.h"
#include "GameLibs/UserData/UserLand.h"
#include "GameLibs/UserData/UserMonster.h"

// The rules by which parties and their equipment are put together automatically. The functions only
// compute; the screens make the changes.

// Unique ids of the eight strongest monsters, the strongest first. Equipment doesn't count. Ties go
// to the higher rarity, the higher plus value, the lower monster id, and then to the newer monster.
std::vector<unsigned> computeStrongestParty(const UserData& user, OrganizeMode mode);

// `parties` with the selected one filled from `ranking`, main row first. Locked slots stay locked.
_PartyData fillSelectedParty(_PartyData parties, const std::vector<unsigned>& ranking);

// Unique ids, the best first.
struct EquipmentRanking
{
    std::vector<unsigned> weapons;
    std::vector<unsigned> guards;
};
// For the automatic organisation: all weapons by attack, and all guards by defence. Ties go to the
// lower item id, then to the newer piece.
EquipmentRanking computeStrongestEquip(const UserData& user);
// For "strongest equipment": all pieces, by attack plus defence. Ties go to the lower item id, then
// to the older piece.
EquipmentRanking rankByTotalPower(const UserData& user);

// The members that "strongest equipment" serves: each row up to its first slot without a monster.
std::vector<unsigned> membersBeforeGap(const _PartyData& parties);

// Gives each member in turn the best weapon and guard that are left and that it may carry. A dark
// monster counts as a type of its own here, unlike when the player equips it.
std::vector<UserMonster::Equipment> handOut(const UserData& user,
                                            const std::vector<unsigned>& members,
                                            EquipmentRanking ranking);
