#pragma once

#include "Classes/Battle/Rules/Field.h"

// What goes on beside the blows: the gauge fills, drinks heal, effects tick and run out, and the
// party that waits recovers.
namespace battle {

// --- Once a step

void increaseArdyGauge(Field& field);
void limitTimeUpdate(Field& field);
// While a second party stands: the lock on changing to it, and its recovery.
void technicalUpdate(Field& field);
void drinkReflect(Field& field, Members landed, bool healingBeanLanded);

// The hit points that a member's drink, or the hero's bean, restores.
int healOf(const Field& field, int member, bool bean);

// End what ultimate skills do for the party that fights, and what actions do for the enemy.
void specialDelete(Field& field);
void specialDeleteEnemy(Field& field);

// Poisons a side: it loses `percent` of its maximum with each tick.
void poison(Field& field, Side side, int seconds, float percent, float intervalSeconds);

StatusMarks marksOf(const Field& field);

}  // namespace battle
