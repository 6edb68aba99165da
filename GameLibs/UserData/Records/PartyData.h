#pragma once

#include <array>
#include <limits>

// The server writes -1.
inline constexpr unsigned kLockedSlot = std::numeric_limits<unsigned>::max();

// The unique id of the monster in a party's slot; 0 for an empty or a locked one.
constexpr unsigned memberIn(unsigned slot)
{
    return slot == kLockedSlot ? 0 : slot;
}

// The player's parties: five parties of four, and a second row of four for each. A slot holds the
// unique id of a monster, 0 when empty, or kLockedSlot.
struct _PartyData
{
    static constexpr int kParties = 5;
    static constexpr int kPlaces = 4;
    using Row = std::array<unsigned, kPlaces>;

    int selected = 0;
    std::array<Row, kParties> main{};
    std::array<Row, kParties> sub{};

    const Row& row(bool second = false) const
    {
        return (second ? sub : main)[static_cast<std::size_t>(selected)];
    }
    bool operator==(const _PartyData&) const = default;
};
