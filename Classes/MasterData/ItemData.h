#pragma once

#include <algorithm>
#include <string>
#include <vector>

// A kind of item, weapons and guards included.
struct _ItemData
{
    enum Kind { Material = 1, Weapon, Guard, SpecialItem };

    unsigned id = 0;
    int titleProgress = 0;  // the title whose progress grows when the item is made
    unsigned image = 0;
    int kind = 0;
    int category = 0;  // a weapon's category, or a special item's effect
    std::string name;
    std::string text;
    std::string source;  // tells where the item can be found
    int salePrice = 0;   // gold
    int rarity = 0;      // also the number of its icon's frame
    int attack = 0;
    int defence = 0;
    std::vector<unsigned> recipes;  // the recipes that owning the item releases
    int gaugeIncrease = 0;
    double gaugeSpeed = 0;
    std::vector<int> tribes;  // the tribes that may carry the item; empty: all
    int commandId = 0;

    // For a summon ticket: the kinds of summons (0: all) and the collaboration slots that accept
    // it.
    std::vector<int> summons;
    std::vector<int> collaborations;

    // Materials and special items have neither attack nor defence.
    bool hasPower() const { return kind != Material && kind != SpecialItem; }
    bool isFor(int tribe) const
    {
        return tribes.empty() || std::ranges::find(tribes, tribe) != tribes.end();
    }
};
