#include "GameLibs/Stage/Formation.h"

using engine::Vec;

Vec getCharaBasePosition(int count, int index, Spread spread, Side side)
{
    const auto n = static_cast<float>(count);
    const auto i = static_cast<float>(index);
    const float x = side == Side::Left ? 10 * i - 140 : 50 - 10 * i;
    const float y = spread == Spread::Row ? 10 * i - (5 * n - 15) : 25 - 15 * n + 30 * i;
    return {x, y};
}

int getCharaZOrder(int count, int index)
{
    const int first = count <= 1 ? 6 : count <= 3 ? 8 : 10;
    return first - 2 * index;
}
