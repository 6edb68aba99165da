#pragma once

#include "Classes/MasterData/CharacterData.h"
#include "GameLibs/Stage/CharacterStage.h"

// Presents one monster alone on the stage, above the panel with its details.

// Adds the marks in the stage's lower right corner: the type in its frame, stars and rarity board
// by turns, and the crown of a completed quest. Returns them, for SubScene::untilLeft().
engine::Node* addMonsterMarks(CharacterStage& stage, const _CharacterData& monster,
                              bool isQuestComplete);

// Clears the stage and lets this monster, or style, stroll on it. `weapon` is an image number.
Character* showMonsterAlone(CharacterStage& stage, unsigned monsterId, unsigned weapon);
