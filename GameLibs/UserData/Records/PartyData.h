#pragma once

#include <array>

inline constexpr int kLockedSlot = -1;

// The unique id of the monster in a party's slot; 0 for an empty or a locked one.
constexpr unsigned memberIn(int slot)
{
    return slot > 0 ? static_cast<unsigned>(slot) : 0;
}

// The player's parties: five parties of four, and a second row of four for each. A slot holds the
// unique id of a monster, 0 when empty, or kLockedSlot.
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
