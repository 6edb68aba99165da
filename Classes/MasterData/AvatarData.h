#pragma once

#include <string>

// A guise for the player's hero.
struct _AvatarData
{
    unsigned id = 0;
    std::string name;
    std::string text;
    int rarity = 0;
    int skillId = 0;  // the object that the hero throws, and its picture; 0: none
    int power = 0;    // percent
    int chargeSeconds = 0;
    std::string skillName;
    int urSkillId = 0;
};
