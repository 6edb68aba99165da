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

// Where member 1 to 5 fights one of the largest bosses, told by its kind (MotionMaster).
engine::Vec getBossBattlePosition(int bossKind, int member);
