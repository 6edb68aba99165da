#pragma once

// A monster owned by the player or by another player.
struct _UserMonsterData
{
    unsigned monsterId = 0;  // its kind; 0: there is none
    int level = 0;
    int exp = 0;  // since the last level
    int plus = 0;
    unsigned skillId = 0;
    unsigned weaponId = 0;  // unique ids of what it carries
    unsigned guardId = 0;
    unsigned styleId = 0;  // the picture it wears in place of its own
    bool favorite = false;

    bool operator==(const _UserMonsterData&) const = default;
};
