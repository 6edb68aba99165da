#pragma once

#include "Classes/Battle/Rules/Field.h"

// Damage. Nobody takes turns: each side hits the other at its own tempo, and tapped attacks and
// specials come on top. The steps of a formula round, some up and some down: their order counts.
namespace battle {

// --- Factors of one member, or of the enemy at a place

float getStatusMagnification(const Field& field, int member);
float getStatusMagnificationEnemy(const Field& field, int place);
float getDrinkMagnification(const Field& field, int member);
// The factor from slayer skills, and from skills that depend on the hit points or the gauge.
float getChangeSkillMagnificationAtk(const Field& field, int member);
// Once a step, before the exchange: skills that grow with the hit points or the gauge.
void gageProportionUpdate(Field& field);

// --- Attacks

int getEnemyTotalAtk(const Field& field);
int getEnemyTotalDef(const Field& field);
// One member's part of the combined attack.
float getMemberAttack(const Field& field, int member);
float getBattleTotalDamege(const Field& field);
// The damage of a tapped attack.
int getMonsterAttackDamage(const Field& field, int member);
int getBeanDamage(const Field& field);
// The bean's damage after a timing game with that score.
int getSpecialDamege(const Field& field, int score);
// The grade of a timing game: from 0 for the lowest scores to 5 for a perfect game.
int gradeOf(int score);

// --- The damage that remains of a blow

int afterPartyGuard(const Field& field, int damage);
int afterPartySkills(const Field& field, int damage);
int afterEnemyGuard(const Field& field, int damage);

// --- Once a step

// The exchange. A member in Chaos starts no strike while its bit in `striking` is set.
void battleDamageProc(Field& field, Members striking);
// Lands the tapped attacks that have reached their hit frame. Returns whether there was one.
bool activeSpecialDamage(Field& field);

}  // namespace battle
