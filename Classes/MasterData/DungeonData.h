#pragma once

#include <string>
#include <vector>

// The special attacks of a boss in one dungeon.
struct SpecialData
{
    unsigned monsterId = 0;
    std::vector<int> types;  // 1 to 7
};

// A dungeon of an area.
struct DungeonData
{
    unsigned id = 0;
    unsigned area = 0;
    unsigned background = 0;
    std::vector<int> music;  // the tune's kind: ordinary, for the boss, for a hero; 0: none
    std::string name;
    int series = 0;            // its stage in an event series; also shown as its difficulty
    int actionPoints = 0;      // the cost of entering
    unsigned nextDungeon = 0;  // opened by the first clear
    std::vector<SpecialData> bossSpecials;
    int heroDialogue = 0;
    bool twoParties = false;
};
