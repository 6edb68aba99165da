#pragma once

#include "GameLibs/Stage/CharacterStage.h"
#include "GameLibs/UserData/UserPictureBook.h"

namespace PictureBookUtility {

// The sets of characters on the stage. Monsters are up to four obtained ones, drawn at random.
enum Characters {
    Nobody = 0,
    Monsters = 2,
    Smithy = 4,          // the hero and the smith walk in, among monsters
    HeroWithWeapon = 5,  // the hero poses with a weapon
    HeroStrolling = 6,
    Shop = 7,     // the hero and the merchant walk in
    Gallery = 9,  // the hero and the dresser in place of the first two monsters
    Group = 10,   // up to five obtained monsters of the chosen group
};

// Replaces the stage's characters, unless those of this kind are there already. `weapon` is the
// image number for HeroWithWeapon.
void addViewCharacter(CharacterStage& stage, UserPictureBook& book, Characters kind,
                      unsigned weapon = 0);

}  // namespace PictureBookUtility
