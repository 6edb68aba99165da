#pragma once

#include <vector>

// A treasure box that the player will find.
struct GetTreasureData
{
    int boxKind = 0;
    int kind = 0;  // of its content: 2 gold, 3 item, 4 monster
    int contentId = 0;
    int amount = 0;
};

// One stage of the entered dungeon, as the server has fixed it.
struct StageResultData
{
    unsigned id = 0;
    bool rare = false;
    int number1 = 0;
    int number2 = 0;
    std::vector<unsigned> enemies;
    std::vector<GetTreasureData> treasures;
};
