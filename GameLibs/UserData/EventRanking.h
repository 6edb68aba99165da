#pragma once

#include <cstdint>
#include <map>
#include <string>

// A row of an event's ranking.
struct EventRanking
{
    std::uint32_t ownId = 0;
    int rank = 0;
    int points = 0;
    unsigned characterId = 0;  // its icon
    std::string name;          // of the player's land
};

// How often the stages of event series were played.
struct EventSeries
{
    using Stages = std::map<unsigned, unsigned>;

    std::map<unsigned, Stages> clears;  // by event
    std::map<unsigned, Stages> numbers;
};
