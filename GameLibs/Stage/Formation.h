#pragma once

#include "engine/Geometry.h"

// Where up to five characters stand beside each other on a stage, counted from its middle. The
// first stands farthest back.

enum class Side { Left, Right };
// In a row, or spread over the height of a battle.
enum class Spread { Row, Wide };
engine::Vec getCharaBasePosition(int count, int index, Spread spread = Spread::Row,
                                 Side side = Side::Left);
int getCharaZOrder(int count, int index);

// The bodies of the large bosses, as Character::kind() and a monster's presentation number them.
namespace body {
enum : int { kDragon = 1, kGolem = 3, kVajura, kFernand };
}

// The place from which member 1 to 5 fights the large boss with that body.
engine::Vec getBossBattlePosition(int bossKind, int member);
