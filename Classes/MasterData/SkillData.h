#pragma once

#include <array>
#include <string>
#include <vector>

// The special skill of a monster.
struct _SkillData
{
    // The effects on attack and defence, and Action: whom a skill strengthens, and what its
    // sub-kind means. Most others count only in a battle (SkillEffects.h).
    enum Effect {
        Itself = 1,     // the skill's owner; sub-kind 1
        Equipment = 2,  // the owner's equipment; sub-kind 1 the weapon, 2 the guard
        Tribe = 6,      // all members of the sub-kind's tribe, or all dark monsters
        Everybody = 7,  // all members; with sub-kind 1 in attack as well
        Rarity = 8,     // all members of the sub-kind's rarity
        Guest = 9,      // the guest alone
        Action = 10,  // sets the owner's button: sub-kind 1 attacks, 2 drinks, else its best action
        Armed = 12,   // the owner, while it carries a weapon of the sub-kind's category
        ForTribe = 14,   // the owner, for each member of the sub-kind's tribe
        ForSkills = 15,  // the owner, for each further skill with the sub-kind's effect
    };
    // The sub-kind that stands for dark monsters instead of a tribe.
    static constexpr int kDark = 11;

    unsigned id = 0;
    std::string name;
    int effect = 0;
    std::vector<int> subKinds;
    std::array<float, 4> values{};  // for most effects: [0] for attack, [1] for defence
    std::string info;
    int guestSkillId = 0;  // replaces this skill when the monster is a guest

    int subKind() const { return subKinds.empty() ? 0 : subKinds[0]; }
};
