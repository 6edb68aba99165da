#pragma once

#include <limits>
#include <string>

#include "Classes/MasterData/CharacterData.h"
#include "GameLibs/UserData/Records/UserMonsterData.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "engine/Sprite.h"

// The labels on the lower edge of a monster's icon.

// "Lv.45"
std::string createLevelStr(int level);

// Adds the level, or the mark for the highest level.
ExLabel* createLevelIcon(engine::Node& icon, int level,
                         int maxLevel = std::numeric_limits<int>::max());
// Adds the plus value, which counts fusions. A plus of 0 is shown only with `alsoZero`.
ExLabel* createPlusIcon(engine::Node& icon, int plus, bool alsoZero = false);
// Shows the level and the plus value by turns.
void createLevelPlusIcon(engine::Node& icon, int level, int maxLevel, int plus);

// The icon of a player's monster, in its current look and with its level.
engine::Ref<engine::Sprite> createLevelIcon(const _CharacterData& kind,
                                            const _UserMonsterData& monster);
