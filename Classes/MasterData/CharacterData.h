#pragma once

#include <string>
#include <vector>

// A kind of monster.
struct _CharacterData
{
    // Two of the values of `kind`.
    static constexpr int kListedKind = 2;     // shown in the picture book, and offered as a style
    static constexpr int kEnemyKind = 3;      // its row holds treasures
    static constexpr int kDarkOffset = 1000;  // added to the tribe in the `type` of a dark monster

    unsigned id = 0;
    std::string name;    // empty: there is no such monster
    unsigned group = 0;  // the monster that stands for its family, also in the monsters quest
    unsigned image = 0;
    int presentation = 0;  // its CharacterKind in MotionMaster
    int kind = 0;
    int type = 0;  // see tribe() and isDark()
    int skillId = 0;
    int rarity = 0;  // one of the defines MONSTER_RARITY_TYPE_…
    int attack = 0;  // at level 1
    int defence = 0;
    int attackGrowth = 0;  // per level
    int defenceGrowth = 0;
    int maxLevel = 0;
    int urSkillId = 0;
    std::vector<int> enemyActions;

    int tribe() const { return type % kDarkOffset; }
    bool isDark() const { return type > kDarkOffset; }
};
