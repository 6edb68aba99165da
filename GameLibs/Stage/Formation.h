#pragma once

#include "engine/Geometry.h"

// The places of up to five characters beside each other, from the stage's middle. The first stands
// lowest, and so in front.

enum class Side { Left, Right };
// In a row, or spread over the height of a battle.
enum class Spread { Row, Wide };
engine::Vec getCharaBasePosition(int count, int index, Spread spread = Spread::Row,
                                 Side side = Side::Left);
int getCharaZOrder(int count, int index);
