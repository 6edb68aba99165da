#pragma once

#include "GameLibs/UserData/PartyData.h"

class ItemMaster;
class MasterData;
class UserData;
struct TypePowerUp;
struct _UserWeaponData;

// Attack and defence of monsters, as screens show them and the battle counts them. Screens of the
// adventure and the battle ask with `inAdventure`: the selected party, the guest and the stage
// bonus then count too. The order of the bonuses is listed at the top of Power.cpp.

// --- A weapon or guard; both kinds have attack and defence

int getAtk(const ItemMaster& items, const _UserWeaponData& weapon);
int getDef(const ItemMaster& items, const _UserWeaponData& weapon);

// --- A monster of the player's

struct MonsterPowerQuery
{
    bool skills = true;
    bool equipment = true;
    bool inAdventure = false;
    const TypePowerUp* powerUp = nullptr;  // of the area
    int plus = -1;                         // as if it had so many; below 0: as it is
    unsigned monsterId = 0;                // as if it were that one; 0: as it is
};
int getAtk(const UserData& user, unsigned uniqueId, const MonsterPowerQuery& query = {});
int getDef(const UserData& user, unsigned uniqueId, const MonsterPowerQuery& query = {});

// The ultimate skill of a kind of monster, which its family's quest makes better; 0: none.
unsigned getUrSkillID(const UserData& user, unsigned monsterId);
// The same for another player, who has reached this step of the quest.
unsigned getUrSkillID(const MasterData& master, unsigned monsterId, int questStep);

// --- A row of a party: all its members together. Here levels count beyond a monster's last, too.

struct PartyPowerQuery
{
    bool skills = true;
    bool guest = false;  // the one chosen for the adventure
    const TypePowerUp* powerUp = nullptr;
};
int getTotalAtk(const UserData& user, const _PartyData::Row& row,
                const PartyPowerQuery& query = {});
int getTotalDef(const UserData& user, const _PartyData::Row& row,
                const PartyPowerQuery& query = {});

// --- The guest beside such a row

struct GuestPowerQuery
{
    bool skills = true;
    bool partySkills = true;  // the members' as well
    bool inAdventure = false;
    const TypePowerUp* powerUp = nullptr;
};
int getGuestAtk(const UserData& user, const _PartyData::Row& row,
                const GuestPowerQuery& query = {});
int getGuestDef(const UserData& user, const _PartyData::Row& row,
                const GuestPowerQuery& query = {});
