#pragma once

// A monster owned by the player or by another player.
struct _UserMonsterData
{
    unsigned monsterId = 0;  // in the monster master; 0: no monster
    int level = 0;
    int exp = 0;  // since the last level
    int plus = 0;
    unsigned skillId = 0;
    unsigned weaponId = 0;  // unique ids in UserWeapon; 0: none
    unsigned guardId = 0;
    unsigned styleId = 0;  // a picture that replaces the master's; 0: none
    bool favorite = false;

    bool operator==(const _UserMonsterData&) const = default;
};
