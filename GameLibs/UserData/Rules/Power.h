#pragma once

#include "GameLibs/UserData/Records/PartyData.h"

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

// --- An owned monster

struct MonsterPowerQuery
{
    bool skills = true;
    bool equipment = true;
    bool inAdventure = false;
    const TypePowerUp* powerUp = nullptr;  // of the area
    int plus = -1;                         // replaces the monster's plus value, unless negative
    unsigned monsterId = 0;                // replaces the monster's id, unless 0
};
int getAtk(const UserData& user, unsigned uniqueId, const MonsterPowerQuery& query = {});
int getDef(const UserData& user, unsigned uniqueId, const MonsterPowerQuery& query = {});

// The ultimate skill of a kind of monster, which its family's quest can improve; 0: none.
unsigned getUrSkillID(const UserData& user, unsigned monsterId);
// The same for another player, who has reached this step of the quest.
unsigned getUrSkillID(const MasterData& master, unsigned monsterId, int questStep);

// --- A row of a party: all its members together. Levels above a monster's cap count here.

struct PartyPowerQuery
{
    bool skills = true;
    bool guest = false;  // adds the adventure's guest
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
    bool partySkills = true;  // false: only the guest's own skill counts
    bool inAdventure = false;
    const TypePowerUp* powerUp = nullptr;
};
int getGuestAtk(const UserData& user, const _PartyData::Row& row,
                const GuestPowerQuery& query = {});
int getGuestDef(const UserData& user, const _PartyData::Row& row,
                const GuestPowerQuery& query = {});
