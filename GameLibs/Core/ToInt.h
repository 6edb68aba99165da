#pragma once

#include <limits>

// Cuts the fraction off. Values beyond an int become its limit, and "not a number" becomes 0. Sums
// and products of numbers that the server has sent, or the device has kept, go through a double and
// this: whatever stands there, they don't overflow.
constexpr int toInt(double value)
{
    using Limits = std::numeric_limits<int>;
    if (value >= Limits::max()) return Limits::max();
    if (value <= Limits::min()) return Limits::min();
    return value == value ? static_cast<int>(value) : 0;
}
