#include "GameLibs/UserData/Rules/MonsterPower.h"

#include <string>

#include "Classes/MasterData/CharacterMaster.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/ToInt.h"

namespace {

// The attack and defence that each plus adds, by rarity. Rarer monsters gain nothing.
constexpr struct
{
    const char* name;
    int growth;
} kGrowthPerPlus[] = {{"NORMAL", 2}, {"RARE", 6}, {"HIGH_RARE", 17}, {"SUPER_RARE", 49}};

bool isOf(const _CharacterData& monster, const char* rarity)
{
    return monster.rarity == define(std::string("MONSTER_RARITY_TYPE_") + rarity);
}

int growthWithPlus(const _CharacterData& monster)
{
    for (const auto& [rarity, growth] : kGrowthPerPlus) {
        if (isOf(monster, rarity)) return growth;
    }
    return 0;
}

}  // namespace

int getMonsterAtk(const _CharacterData& monster, int level, int plus)
{
    return toInt(monster.attack + 1.0 * growthWithPlus(monster) * plus +
                 monster.attackGrowth * (level - 1.0));
}

int getMonsterDef(const _CharacterData& monster, int level, int plus)
{
    return toInt(monster.defence + 1.0 * growthWithPlus(monster) * plus +
                 monster.defenceGrowth * (level - 1.0));
}

int getPlusMax(const CharacterMaster& monsters, unsigned monsterId)
{
    const _CharacterData& monster = monsters.find(monsterId);
    if (monster.type == define("MONSTER_TYPE_HUMAN")) return 0;
    // The last plus turns a monster into the one with the next id. Without such a monster, the last
    // plus can't be reached.
    const int unreached = monsters.find(monsterId + 1).name.empty() ? 1 : 0;
    for (const auto& [rarity, growth] : kGrowthPerPlus) {
        if (isOf(monster, rarity))
            return define(std::string("USER_MONSTER_") + rarity + "_PLUS_MAX") - unreached;
    }
    const bool isUltra = monster.rarity >= define("MONSTER_RARITY_TYPE_ULTRA_RARE");
    return isUltra ? define("USER_MONSTER_ULTRA_RARE_PLUS_MAX") : 0;
}
