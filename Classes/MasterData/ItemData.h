#pragma once

#include <algorithm>
#include <string>
#include <vector>

// A kind of item, weapons and guards included.
struct _ItemData
{
    enum Kind { Material = 1, Weapon, Guard, SpecialItem };

    unsigned id = 0;
    int titleProgress = 0;  // which making title counts it
    unsigned image = 0;
    int kind = 0;
    int category = 0;  // of a weapon; of a special item, its effect
    std::string name;
    std::string text;
    std::string source;  // where it can be found
    int column8 = 0;
    int column9 = 0;
    int salePrice = 0;  // gold
    int rarity = 0;     // also its frame
    int attack = 0;
    int defence = 0;
    std::vector<unsigned> recipes;  // that owning it releases
    int gaugeIncrease = 0;
    double gaugeSpeed = 0;
    std::vector<int> tribes;  // that may carry it; empty: all
    int commandId = 0;

    // Of a summon ticket: the summons that take it (0: all), and those of a collaboration.
    std::vector<int> summons;
    std::vector<int> collaborations;

    // Materials and special items have neither attack nor defence.
    bool hasPower() const { return kind != Material && kind != SpecialItem; }
    bool isFor(int tribe) const
    {
        return tribes.empty() || std::find(tribes.begin(), tribes.end(), tribe) != tribes.end();
    }
};
