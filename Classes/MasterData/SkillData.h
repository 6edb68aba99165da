#pragma once

#include <array>
#include <string>
#include <vector>

// The special skill of a monster.
struct _SkillData
{
    // Some of the skills' effects, with the meaning of their sub-kind. Most others raise attack and
    // defence.
    enum Effect {
        Itself = 1,      // the monster that has it: 1
        Equipment = 2,   // what it carries: 1 the weapon, 2 the guard
        Tribe = 6,       // all of a tribe, or all dark monsters
        Everybody = 7,   // 1 in attack as well
        Rarity = 8,      // all of a rarity
        Guest = 9,       // the guest alone
        Action = 10,     // sets its button: 1 attacks, 2 drinks, others what it is best at
        Armed = 12,      // itself, with a category of weapons
        ForTribe = 14,   // itself, for each member of a tribe
        ForSkills = 15,  // itself, for each further skill with an effect
    };
    static constexpr int kDark = 11;  // among the tribes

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
