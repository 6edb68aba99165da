#pragma once

#include "Classes/Battle/Rules/Field.h"

// The numbers with which a run and each of its stages begin.
namespace battle {

// Fills each party's status from its members' skills.
void battleFeeldSkillReflection(Field& field);
// The hit points, and the gauges, of a fresh run.
void battleDataInit(Field& field);
void partyStatusInit(Field& field);
// Brings on a stage's enemies. `keepHp`: a resumed run has their hit points already.
void prepareEnemy(Field& field, const Stage& stage, bool keepHp);

// The kind of landscape that a dungeon's background is, for skills that like one; 0: none.
int fieldOfBackground(unsigned background);

}  // namespace battle
