#include "Classes/Land/FusionRules.h"

#include <string>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/UserData/Rules/MonsterPower.h"
#include "GameLibs/UserData/UserData.h"

int addUpCost(int rarity, int count, int materialPlus, int basePlus)
{
    if (count <= 0) return 0;
    for (const std::string name : {"NORMAL", "RARE", "HIGH_RARE", "SUPER_RARE"}) {
        if (rarity == define("MONSTER_RARITY_TYPE_" + name))
            return define("COMPOSE_" + name + "_BASE_COST") * (count + materialPlus + basePlus);
    }
    return 0;
}

FusionOutlook foreseeFusion(const CharacterMaster& kinds, const _UserMonsterData& base,
                            const std::vector<_UserMonsterData>& materials)
{
    if (base.monsterId == 0) return {};
    const int count = static_cast<int>(materials.size());
    int materialPlus = 0;
    for (const _UserMonsterData& material : materials) {
        materialPlus += material.plus;
    }
    const int rarity = kinds.find(base.monsterId).rarity;
    const bool isLastRarity = rarity >= define("MONSTER_RARITY_TYPE_ULTRA_RARE");

    FusionOutlook outlook{.cost = addUpCost(rarity, count, materialPlus, base.plus),
                          .plusAfter = base.plus + materialPlus + count,
                          .plusMax = getPlusMax(kinds, base.monsterId),
                          .hasNextForm = !kinds.find(base.monsterId + 1).name.empty()};
    outlook.evolves = !isLastRarity && outlook.hasNextForm && outlook.plusAfter >= outlook.plusMax;
    // Of the last rarity's materials only the number counts against the maximum, not their own plus
    // values: intended.
    outlook.isAllowed = count > 0 && (!isLastRarity || base.plus + count <= outlook.plusMax);
    return outlook;
}

FusionOutlook foreseeFusion(const UserData& user)
{
    std::vector<_UserMonsterData> materials;
    for (const unsigned uniqueId : user.land.materials) {
        materials.push_back(user.monsters.find(uniqueId));
    }
    return foreseeFusion(user.master.monsters, user.monsters.find(user.land.fusionBase), materials);
}
