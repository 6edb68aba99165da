#pragma once

#include <map>
#include <set>
#include <vector>

// A reward for clearing a difficulty.
struct _monstersQuestRewardItem
{
    int kind = 0;  // one of the defines USER_MAIL_DISTRIBUTION_TYPE_…
    int id = 0;
};

// One difficulty of a family's quest.
struct _monstersQuestMasterData
{
    unsigned group = 0;  // the monster that stands for the family
    unsigned difficulty = 0;
    std::vector<unsigned> dungeons;  // one for each stage
    std::set<unsigned> members;      // the party needs one of these monsters; empty: any party
    std::vector<_monstersQuestRewardItem> rewards;
    std::map<int, double> bonus;  // by kind, see getCompleteBonus()
    int maxDifficulty = 0;        // the number of difficulties shown; 0: all
};
