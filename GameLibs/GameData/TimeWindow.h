#pragma once

#include <cstddef>
#include <ctime>
#include <optional>

#include "GameLibs/Core/Reply.h"

// From when until when something of the server's is on.
struct TimeWindow
{
    std::time_t start = 0;
    std::time_t end = 0;

    bool holds(std::time_t now) const { return start <= now && now < end; }
    // The same for what is still on in the second that it ends.
    bool holdsToEnd(std::time_t now) const { return start <= now && now <= end; }
    bool operator==(const TimeWindow&) const = default;
};

// From a column and the one behind it.
TimeWindow readWindow(const Row& row, std::size_t column);
// Where several starts are joined by "_", and their ends in the column behind: the first window
// that holds now, counted from 0.
std::optional<std::size_t> findWindow(const Row& row, std::size_t column, std::time_t now);
