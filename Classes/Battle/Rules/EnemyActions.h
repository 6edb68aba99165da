#pragma once

#include <optional>

#include "Classes/Battle/Rules/Field.h"

// The enemies' actions besides their regular hits. Each action comes at a turn of a cycle over the
// enemy's hit count, if its conditions hold. Without a cycle (length 0), it comes at that one turn,
// whatever its conditions.
namespace battle {

struct EnemyAction
{
    _ActionData data;
    int place = 0;  // of the acting enemy
};

// The turn of the cycles: the enemy's hit count, divided as the server has set.
int enemyTurn(const Field& field);
bool enemyActionCheck(const Field& field, const _ActionData& action);
// Once a step: returns the action that starts now, and notes it as the previous one. While the
// enemy charges, that can only be the charged blow of the enemy at `actingPlace`.
std::optional<EnemyAction> enemySkillProc(Field& field, int actingPlace);
// Applies the action's effect, after the presentation.
void enemyEffectEnd(Field& field, const EnemyAction& action);

// Whether any enemy of the run has an action.
bool getEnemySkillMonster(const Lineup& lineup);

}  // namespace battle
