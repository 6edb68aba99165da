#pragma once

#include <bitset>
#include <functional>

#include "GameLibs/Core/ToInt.h"

// The rules of a battle. They step without nodes, singletons or files: see Fight.h.
namespace battle {

// Members go by the number of their button, which is also their character's slot on the stage.
inline constexpr int kHero = 0;
inline constexpr int kFirstMonster = 1;
inline constexpr int kGuest = 5;
inline constexpr int kMembers = 6;
inline constexpr int kNobody = -1;
// An enemy's slot is its place in the stage's list plus kFirstEnemySlot.
inline constexpr int kFirstEnemySlot = 6;
using Members = std::bitset<kMembers>;

enum class Side { Party, Enemy };

// The opponent of a stage. The large bosses each have a body and a fight of their own.
enum class BossKind { None, Ordinary, Dragon, Golem, Vajura, Fernand };
constexpr bool isLarge(BossKind kind)
{
    return kind >= BossKind::Dragon;
}
// Its row in a table of the large bosses.
constexpr std::size_t rowOf(BossKind large)
{
    return static_cast<std::size_t>(large) - static_cast<std::size_t>(BossKind::Dragon);
}

// Returns a number between two others, both included.
using Draw = std::function<int(int, int)>;

inline constexpr int kStepsPerSecond = 30;
inline constexpr int kHitPointsPerDefence = 20;

using ::toInt;

}  // namespace battle
