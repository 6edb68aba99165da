#pragma once

#include <set>

#include "GameLibs/Stage/CharacterStage.h"
#include "GameLibs/UserData/UserMonsterData.h"

// The player's own monsters on the stage, where they walk about as they like.

// Who appears for an owned monster, and the image of the weapon that it carries.
unsigned shownMonster(const _UserMonsterData& monster);
unsigned weaponImage(const _UserMonsterData& monster);

// The selected party, in the slots 1 to 4.
void addPartyCharacter(CharacterStage& stage, bool withWeapons);
// Up to four of all, in the slots from 1 on, in place of whoever is there; and the hero.
void randomHaveCharaAdd(CharacterStage& stage, bool withHero);
// Up to five of these kinds of monsters, in the slots from 1 on, in place of all other characters.
void addRandomMonsters(CharacterStage& stage, const std::set<unsigned>& monsterIds);
// At place 0 to 3 of the party one runs off, and another comes; 0 is nobody.
void changePartyMonsterAnimation(CharacterStage& stage, int place, unsigned newUniqueId);
