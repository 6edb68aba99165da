#pragma once

#include "Classes/MasterData/CommandData.h"
#include "Classes/MasterData/ItemData.h"
#include "Classes/MasterData/SkillData.h"
#include "Classes/MasterData/UrSkillData.h"
#include "engine/Sprite.h"

class MasterData;
struct _UserWeaponData;

// The content of the detail panel of one monster, the player's own or a guest.
struct MonsterSheet
{
    // A weapon or a guard, with the attack and defence that it gives this monster.
    struct Equipment
    {
        const _ItemData& item;
        int attack = 0;
        int defence = 0;
        const _CommandData& command;
    };

    engine::Ref<engine::Sprite> icon;
    int level = 0;
    int maxLevel = 0;
    int attack = 0;
    int defence = 0;
    int plus = 0;
    int plusMax = 0;
    int experience = 0;
    int nextExperience = 0;  // 0: there is no further level
    const _UrSkillData& urSkill;
    const _SkillData& skill;
    Equipment weapon;
    Equipment guard;
};

// A piece with its own attack and defence.
MonsterSheet::Equipment describeEquipment(const MasterData& master, const _UserWeaponData& piece);
// Builds the detail panel.
engine::Ref<engine::Sprite> createDetailSprite(const MonsterSheet& detail);
