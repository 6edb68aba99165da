#pragma once

#include <string>
#include <vector>

// What an enemy of a dungeon does there in place of its usual actions.
struct SpecialData
{
    unsigned monsterId = 0;
    std::vector<int> actions;
};

struct DungeonData
{
    unsigned id = 0;
    unsigned area = 0;
    unsigned background = 0;
    std::vector<int> music;  // the dungeon's own, its boss', its hero's; 0 where it has none
    std::string name;
    std::string text;
    int series = 0;  // what it counts towards in a series; also shown as its difficulty
    int actionPoints = 0;
    unsigned column8 = 0;
    std::vector<std::vector<unsigned>> bossSpecials;  // for each boss
    unsigned nextDungeon = 0;                         // opened by the first clear
    std::vector<SpecialData> enemyActions;
    int heroDialogue = 0;
    int column22 = 0;
    unsigned column23 = 0;
    int column24 = 0;
    bool twoParties = false;
};
