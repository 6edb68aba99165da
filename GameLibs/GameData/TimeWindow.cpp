#include "GameLibs/GameData/TimeWindow.h"

TimeWindow readWindow(const Row& row, std::size_t column)
{
    return {row.date(column), row.date(column + 1)};
}

std::optional<std::size_t> findWindow(const Row& row, std::size_t column, std::time_t now)
{
    const Row starts = row.list(column, "_");
    const Row ends = row.list(column + 1, "_");
    for (std::size_t i = 0; i < starts.size(); ++i) {
        if (TimeWindow{starts.date(i), ends.date(i)}.holds(now)) return i;
    }
    return std::nullopt;
}
