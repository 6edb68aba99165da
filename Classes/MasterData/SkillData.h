#pragma once

#include <array>
#include <string>
#include <vector>

// The special skill of a monster.
struct _SkillData
{
    // What some of them raise; in brackets, what their sub-kind names.
    enum Effect {
        Itself = 1,
        Equipment = 2,   // 1 the weapon, 2 the guard
        Tribe = 6,       // a tribe; kDark: dark monsters
        Everybody = 7,   // 1 attack
        Rarity = 8,      // a rarity
        Guest = 9,       //
        Action = 10,     // what its button does
        Armed = 12,      // itself, with a kind of weapon
        ForTribe = 14,   // itself, for each member of a tribe
        ForSkills = 15,  // itself, for each skill with an effect
    };
    static constexpr int kDark = 11;

    unsigned id = 0;
    int column1 = 0;
    std::string name;
    int effect = 0;
    std::vector<int> subKinds;
    std::array<float, 4> values{};  // of most effects: for attack, for defence
    std::string info;
    int guestSkillId = 0;  // takes its place when the monster is a guest

    int subKind() const { return subKinds.empty() ? 0 : subKinds[0]; }
};
