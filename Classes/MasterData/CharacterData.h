#pragma once

#include <string>
#include <vector>

// An item that an enemy may drop.
struct _TreasureData
{
    int boxKind = 0;
    int kind = 0;
    int id = 0;
    int amount = 0;
};

// A kind of monster.
struct _CharacterData
{
    unsigned id = 0;
    std::string name;    // empty: there is no such monster
    unsigned group = 0;  // the monster that stands for its family, also in the monsters quest
    unsigned image = 0;
    int presentation = 0;  // which body it has (MotionMaster)
    int kind = 0;          // 2: in the picture book, and a style to wear
    int type = 0;          // its tribe; of a dark monster 1000 more
    int skillId = 0;
    int rarity = 0;  // one of the defines MONSTER_RARITY_TYPE_…
    std::string column9;
    int attack = 0;  // at level 1
    int defence = 0;
    int attackGrowth = 0;  // with each level
    int defenceGrowth = 0;
    int maxLevel = 0;
    int column15 = 0;
    std::vector<int> treasureIds;  // of an enemy that carries some
    std::vector<std::vector<_TreasureData>> treasures;
    int column20 = 0;
    int urSkillId = 0;
    std::vector<int> enemyActions;

    int tribe() const { return type % 1000; }
    bool isDark() const { return type > 1000; }
};
