#pragma once

#include <array>

// The player's parties: five parties of four, and a second row of four for each. A place holds the
// unique id of a monster; 0 is empty, -1 locked.
struct _PartyData
{
    static constexpr int kParties = 5;
    static constexpr int kPlaces = 4;
    using Row = std::array<int, kPlaces>;

    int selected = 0;
    std::array<Row, kParties> main{};
    std::array<Row, kParties> sub{};

    const Row& row(bool second = false) const
    {
        return (second ? sub : main)[static_cast<std::size_t>(selected)];
    }
    bool operator==(const _PartyData&) const = default;
};
