#pragma once

#include "Classes/Battle/Rules/Field.h"

// The numbers with which a run and each of its stages begin.
namespace battle {

// Fills each party's status from its members' skills.
void battleFeeldSkillReflection(Field& field);
// Sets the hit points of a fresh run.
void battleDataInit(Field& field);
// Sets the gauges of a fresh run.
void partyStatusInit(Field& field);
// Brings on a stage's enemies. `keepHp`: a resumed run has loaded the enemies' hit points.
void prepareEnemy(Field& field, const Stage& stage, bool keepHp);

// The kind of landscape that a dungeon's background is, for SkillEffect::Landscape; 0: none.
int fieldOfBackground(unsigned background);

}  // namespace battle
