#pragma once

// A weapon or guard owned by the player or by another player.
struct _UserWeaponData
{
    unsigned itemId = 0;  // in the item master; 0: no weapon
    int plus = 0;         // successful refinings
    int type = 0;         // the kind of item: weapon or guard
    int attack = 0;       // added to the item's value, before the plus factor
    int defence = 0;
    int attackBonus = 0;  // added after the plus factor
    int defenceBonus = 0;

    bool operator==(const _UserWeaponData&) const = default;
};
