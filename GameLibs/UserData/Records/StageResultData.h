#pragma once

#include <vector>

// A treasure box that the player will find.
struct GetTreasureData
{
    int boxKind = 0;
    int kind = 0;  // of its content: see namespace treasure
    int contentId = 0;
    int amount = 0;
};

// One stage of the entered dungeon, as the server has fixed it.
struct StageResultData
{
    unsigned id = 0;
    bool rare = false;
    int exp = 0;  // for the main party
    std::vector<unsigned> enemies;
    std::vector<GetTreasureData> treasures;
};
