#pragma once

#include <map>
#include <set>
#include <vector>

struct _monstersQuestRewardItem
{
    int first = 0;
    int second = 0;
};

// The quest of one tribe at one difficulty.
struct _monstersQuestMasterData
{
    int column0 = 0;
    unsigned tribe = 0;  // also a monster's id
    unsigned difficulty = 0;
    int column3 = 0;
    std::vector<unsigned> dungeons;  // a stage each
    std::set<unsigned> column5;
    std::vector<_monstersQuestRewardItem> rewards;
    std::map<int, double> bonus;  // by its kind, once the difficulty is cleared
    int maxDifficulty = 0;        // so many are shown; 0: all
};
