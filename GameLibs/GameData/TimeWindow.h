#pragma once

#include <cstddef>
#include <ctime>
#include <optional>

#include "GameLibs/Core/Reply.h"

// The period during which a setting, campaign or event of the server applies.
struct TimeWindow
{
    std::time_t start = 0;
    std::time_t end = 0;

    // True from the start up to the second before the end.
    bool holds(std::time_t now) const { return start <= now && now < end; }
    // True from the start up to and including the end's own second.
    bool holdsToEnd(std::time_t now) const { return start <= now && now <= end; }
    bool operator==(const TimeWindow&) const = default;
};

// Reads the start from `column` and the end from the next column.
TimeWindow readWindow(const Row& row, std::size_t column);
// `column` holds several starts joined by "_", and the next column their ends. Returns the index of
// the first window that holds `now`.
std::optional<std::size_t> findWindow(const Row& row, std::size_t column, std::time_t now);
