#pragma once

#include <string>

#include "Classes/MasterData/CharacterData.h"
#include "GameLibs/Pictures/Stats.h"
#include "engine/Sprite.h"

// What monsters look like, and how their names are written:
//
//     cell->add(createIcon(master.monsters.find(id)))->setPosition(32, 32);
//
// A record that the table lacks gives an empty frame and empty texts.

// In the frame of its tribe and rarity. An image other than 0 takes the place of its own.
engine::Ref<engine::Sprite> createIcon(const _CharacterData& monster, unsigned image = 0);
// From the waist up, for talks; in its usual pose where it lacks this one.
engine::Ref<engine::Sprite> createBust(const _CharacterData& monster, int pose = 0);

// Large, with an outline that may be closed all around.
engine::Ref<ExLabel> createNameLabel(const _CharacterData& monster, bool fullOutline = false);
engine::Ref<ExLabel> createNameHeadlineLabel(const _CharacterData& monster);

// "レア" and so on; "" for a rarity that has no name.
std::string createRareFontFull(int rarity);
const std::string& getMonsterTypeName(int tribe);
// Nothing for people and enemies.
engine::Ref<ExLabel> createMonsterTypeName(const _CharacterData& monster);
engine::Ref<engine::Sprite> createMonsterTypeNameWithFrame(const _CharacterData& monster);

// Rarity, attack and defence, with the attack at the place; and how often the monster was fused,
// unless that is negative.
Stats createDetail(engine::Node& panel, engine::Vec place, int rarity, int attack, int defence,
                   float spacing, int fusions = -1);

// Do the monster's pictures come with the application? Told by its image, or by its id.
bool checkResourceImageCharacter(const _CharacterData& monster, bool byImage);
