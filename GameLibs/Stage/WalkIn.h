#pragma once

#include "GameLibs/Stage/CharacterStage.h"
#include "GameLibs/UserData/Records/GuestUserData.h"

// The entrance of an area's hosts: the hero walks in from the left, an attendant from the right.
//
//     walkIn(*_stage, {.attendant = attendant::kMerchant});

// The attendants, by their character ids.
namespace attendant {

inline constexpr unsigned kDresser = 2;
inline constexpr unsigned kSteward = _GuestUserData::kSteward;
inline constexpr unsigned kSmith = 4;  // carries a hammer, and idles quietly
inline constexpr unsigned kMerchant = 5;

// The image numbers of their weapons.
inline constexpr unsigned kStewardWeapon = 1;
inline constexpr unsigned kDresserWeapon = 2;
inline constexpr unsigned kSmithWeapon = 31;

}  // namespace attendant

struct WalkIn
{
    unsigned attendant;
    int attendantSlot = static_cast<int>(attendant);
    int heroSlot = 1;
    float delay = 3;  // seconds before the walk, which takes one more
    int z = 1;
    unsigned weapon = 0;  // the attendant's, as an image number
};

// Clears the stage and lets both walk in. Returns false, and does nothing, while one of their slots
// is taken: they have come in on an earlier screen.
bool walkIn(CharacterStage& stage, const WalkIn& pair);
// The hero walks in from the left after `delay` seconds.
void walkInHero(CharacterStage& stage, int slot, float delay, int z);
// Lets the hero and the attendant walk in without clearing the stage.
void addAttendants(CharacterStage& stage, const WalkIn& pair);
// The selected party follows the pair from both sides, into the four slots from `firstSlot` on.
void walkInParty(CharacterStage& stage, int firstSlot);
