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
    unsigned characterId = 0;  // the monster on the row's icon
    std::string name;          // of the player's land
};

// The player's points in a ranking event.
struct EventPoints
{
    int held = 0;  // not spent yet
    int total = 0;
};

// The player's progress in event series: by event, a number for each group of stages.
struct EventSeries
{
    using Stages = std::map<unsigned, unsigned>;

    std::map<unsigned, Stages> clears;
    std::map<unsigned, Stages> shown;  // the stage, from 1, that the list no longer marks as new
};
