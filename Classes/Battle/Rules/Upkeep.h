#pragma once

#include "Classes/Battle/Rules/Field.h"

// The upkeep beside the blows: the gauge fills, drinks heal, effects tick and run out, and the
// party that waits recovers.
namespace battle {

// --- Once a step

void increaseArdyGauge(Field& field);
void limitTimeUpdate(Field& field);
// While a second party stands: counts the lock on the member change, and heals the waiting party.
void technicalUpdate(Field& field);
void drinkReflect(Field& field, Members landed, bool healingBeanLanded);

// The hit points that a member's drink, or the hero's bean, restores.
int healOf(const Field& field, int member, bool bean);

// Ends the effects of the fighting party's ultimate skills.
void specialDelete(Field& field);
// Ends the enemy's poison, guard and raised attack, and the party's lowered attack.
void specialDeleteEnemy(Field& field);

// Poisons a side, which loses `percent` of its maximum with each tick.
void poison(Field& field, Side side, int seconds, float percent, float intervalSeconds);

StatusMarks marksOf(const Field& field);

}  // namespace battle
