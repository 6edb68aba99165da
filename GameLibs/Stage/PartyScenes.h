#pragma once

#include <set>
#include <vector>

#include "GameLibs/Stage/CharacterStage.h"
#include "GameLibs/UserData/Records/UserMonsterData.h"

// The player's own monsters on the stage, where they walk about as they like.

// The selected party's member at `place`, 0 to 3; its monsterId is 0 where the place is empty.
const _UserMonsterData& partyMonsterAt(int place);
// The character id shown for an owned monster, and the image of the weapon that it carries.
unsigned shownMonster(const _UserMonsterData& monster);
unsigned weaponImage(const _UserMonsterData& monster);

// The hero at the party's left end.
inline constexpr Cast kHeroOfParty{.id = Cast::kHero, .slot = kHeroSlot, .at = {-190, 5}, .z = 4};

// Replaces the characters by the selected party, in the slots 1 to 4.
void addPartyCharacter(CharacterStage& stage, bool withWeapons);
// Replaces the characters in the slots from 1 on by up to four random monsters of the player's;
// `withHero` adds the hero.
void randomHaveCharaAdd(CharacterStage& stage, bool withHero);
// Draws `most` of these kinds of monsters at random; a smaller set is returned whole.
std::vector<unsigned> drawMonsters(const std::set<unsigned>& monsterIds, std::size_t most);
// Lets these characters stroll, in the slots from 1 on, in place of all others.
void addStrollers(CharacterStage& stage, const std::vector<unsigned>& ids);
// The same with up to five of these kinds of monsters.
void addRandomMonsters(CharacterStage& stage, const std::set<unsigned>& monsterIds);
// The member at `place`, 0 to 3, runs off and the new one comes in; a `newUniqueId` of 0 leaves the
// place empty.
void changePartyMonsterAnimation(CharacterStage& stage, int place, unsigned newUniqueId);
