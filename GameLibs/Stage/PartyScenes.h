#pragma once

#include <set>
#include <vector>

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
// Draws `most` of these kinds of monsters at random; of fewer, all in their order.
std::vector<unsigned> drawMonsters(const std::set<unsigned>& monsterIds, std::size_t most);
// Lets these characters stroll, in the slots from 1 on, in place of all others.
void addStrollers(CharacterStage& stage, const std::vector<unsigned>& ids);
// The same with up to five of these kinds of monsters.
void addRandomMonsters(CharacterStage& stage, const std::set<unsigned>& monsterIds);
// At place 0 to 3 of the party one runs off, and another comes; 0 is nobody.
void changePartyMonsterAnimation(CharacterStage& stage, int place, unsigned newUniqueId);
