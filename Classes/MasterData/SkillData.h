#pragma once

#include <array>
#include <string>
#include <vector>

// The special skill of a monster.
struct _SkillData
{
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
