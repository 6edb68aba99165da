#pragma once

#include <limits>
#include <string>

#include "Classes/MasterData/CharacterData.h"
#include "GameLibs/UserData/UserMonsterData.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "engine/Sprite.h"

// What stands on the lower edge of a monster's icon.

// "Lv.45"
std::string createLevelStr(int level);

// The level, or that there is no higher one.
ExLabel* createLevelIcon(engine::Node& icon, int level,
                         int maxLevel = std::numeric_limits<int>::max());
// How often it was fused; nothing for 0, unless that is wanted.
ExLabel* createPlusIcon(engine::Node& icon, int plus, bool alsoZero = false);
// Both by turns.
void createLevelPlusIcon(engine::Node& icon, int level, int maxLevel, int plus);

// One of the player's, as it looks, with its level.
engine::Ref<engine::Sprite> createLevelIcon(const _CharacterData& kind,
                                            const _UserMonsterData& monster);
