#pragma once

// A weapon or guard owned by the player or by another player.
struct _UserWeaponData
{
    unsigned itemId = 0;  // its kind; 0: there is none
    int plus = 0;
    int type = 0;  // the kind of item: weapon or guard
    int attack = 0;
    int defence = 0;
    int attackBonus = 0;
    int defenceBonus = 0;

    bool operator==(const _UserWeaponData&) const = default;
};
