#include "Classes/MasterData/MonsterPower.h"

#include "Classes/MasterData/CharacterMaster.h"
#include "GameLibs/Core/DefineData.h"

int getPlusMax(const CharacterMaster& monsters, unsigned monsterId)
{
    const _CharacterData& monster = monsters.find(monsterId);
    if (monster.type == define("MONSTER_TYPE_HUMAN")) return 0;
    // With its last plus such a monster becomes the next one; where there is none, it isn't
    // reached.
    const int unreached = monsters.find(monsterId + 1).name.empty();
    for (const char* rarity : {"NORMAL", "RARE", "HIGH_RARE", "SUPER_RARE"}) {
        if (monster.rarity == define(std::string("MONSTER_RARITY_TYPE_") + rarity))
            return define(std::string("USER_MONSTER_") + rarity + "_PLUS_MAX") - unreached;
    }
    const bool isUltra = monster.rarity >= define("MONSTER_RARITY_TYPE_ULTRA_RARE");
    return isUltra ? define("USER_MONSTER_ULTRA_RARE_PLUS_MAX") : 0;
}
