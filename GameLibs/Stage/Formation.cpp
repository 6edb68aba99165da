#include "GameLibs/Stage/Formation.h"

#include <algorithm>
#include <array>
#include <cstddef>

#include "GameLibs/Stage/Character.h"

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

Vec getBossBattlePosition(int bossKind, int member)
{
    using Positions = std::array<Vec, 5>;
    constexpr Positions kDragon{{{-65, -80}, {0, -80}, {-20, -50}, {-80, -50}, {-120, -40}}};
    constexpr Positions kGolem{{{0, -100}, {-30, -85}, {-45, -50}, {-30, -10}, {-130, -60}}};
    constexpr Positions kVajura{{{0, -100}, {-50, -80}, {-75, -40}, {-55, -20}, {-130, -50}}};
    constexpr Positions kFernand{{{0, -80}, {-40, -65}, {-55, -5}, {-40, 15}, {-130, -60}}};
    const Positions& positions = bossKind == body::kGolem     ? kGolem
                                 : bossKind == body::kVajura  ? kVajura
                                 : bossKind == body::kFernand ? kFernand
                                                              : kDragon;
    return positions[static_cast<std::size_t>(std::clamp(member, 1, 5) - 1)];
}
