#pragma once

#include <string>

#include "Classes/MasterData/CharacterData.h"
#include "GameLibs/Pictures/Stats.h"
#include "engine/Sprite.h"

// The pictures and labels of monsters:
//
//     cell->add(createIcon(master.monsters.find(id)))->setPosition(32, 32);
//
// A record that the table lacks gives an empty frame and empty texts.

// The monster's icon, in the frame of its tribe and rarity. An `image` other than 0 replaces the
// monster's own.
engine::Ref<engine::Sprite> createIcon(const _CharacterData& monster, unsigned image = 0);
// The monster from the waist up, for talks; in its usual pose when it lacks `pose`.
engine::Ref<engine::Sprite> createBust(const _CharacterData& monster, int pose = 0);

// The monster's name in large letters; `fullOutline` closes the outline all around.
engine::Ref<ExLabel> createNameLabel(const _CharacterData& monster, bool fullOutline = false);
engine::Ref<ExLabel> createNameHeadlineLabel(const _CharacterData& monster);

// "レア" and so on; "" for a rarity that has no name.
std::string createRareFontFull(int rarity);
engine::Ref<ExLabel> createRareLabel(int rarity);
const std::string& getMonsterTypeName(int tribe);
// The name of the monster's tribe; null for people and enemies.
engine::Ref<ExLabel> createMonsterTypeName(const _CharacterData& monster);
engine::Ref<engine::Sprite> createMonsterTypeNameWithFrame(const _CharacterData& monster);

// Adds lines for rarity, attack and defence, `spacing` points apart, with the attack at `place`;
// and a line for `fusions`, unless that is negative.
Stats createDetail(engine::Node& panel, engine::Vec place, int rarity, int attack, int defence,
                   float spacing, int fusions = -1);
