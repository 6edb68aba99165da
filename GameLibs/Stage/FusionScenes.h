#pragma once

#include <vector>

#include "GameLibs/Stage/CharacterStage.h"

// The stage's presentations for fusion and evolution.

// --- Souls or materials in a circle. The screen turns them by placing them anew in each frame.

void setSoulSprite(CharacterStage& stage, const std::vector<engine::Vec>& places);
void setMaterialSprite(CharacterStage& stage, const std::vector<engine::Vec>& places,
                       const std::vector<unsigned>& itemIds);
// Places the souls on the circle; optionally, nearer souls are drawn larger.
void rotateSoul(CharacterStage& stage, const std::vector<engine::Vec>& places, engine::Vec shift,
                bool rescale);
// Like rotateSoul(), for the materials, except those whose index is in `skipped`.
void rotateMaterial(CharacterStage& stage, const std::vector<engine::Vec>& places,
                    engine::Vec shift, bool rescale, const std::vector<int>& skipped);
// Scales the first `count` souls or materials.
void setScale(CharacterStage& stage, float scale, int count);
// Shrinks the material at `index` by `step`.
void setScaleMaterial(CharacterStage& stage, float step, int index);
void removeSoul(CharacterStage& stage, int count);

// --- The light of the magic square

void setMagicSquareActive(CharacterStage& stage, bool active);
// Lets the light swell and fade, as the monster absorbs it.
void setMagicLight(CharacterStage& stage);

// --- Texts

void setMonsterName(CharacterStage& stage, unsigned monsterId);
// Slides in a frame with the count of monsters. `updateOnly` changes only the numbers of a frame
// that is already there.
void setMonsterNumFrame(CharacterStage& stage, unsigned count, unsigned maximum, bool updateOnly);
// The same with the player's own monsters and box.
void setMonsterNumFrame(CharacterStage& stage, bool updateOnly = false);
// Returns null while the frame isn't on the stage.
engine::Node* monsterNumFrame(const CharacterStage& stage);
void removeMonsterNumFrame(CharacterStage& stage);
void removeMonsterName(CharacterStage& stage);
