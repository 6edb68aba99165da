#include "Classes/Land/SaleRules.h"

#include "GameLibs/Core/DefineData.h"

int sellMonsterPrice(int rarity, int level, int plus)
{
    const auto r = static_cast<float>(rarity);
    return static_cast<int>(r * r * 100 * (static_cast<float>(level) / 5 + 1) +
                            static_cast<float>(plus) * 36 * r * r);
}

int sellMonsterSoul(int rarity)
{
    constexpr struct
    {
        const char* rarity;
        const char* souls;
    } kRates[] = {
        {"MONSTER_RARITY_TYPE_NORMAL", "SOUL_NORMAL_RATE"},
        {"MONSTER_RARITY_TYPE_RARE", "SOUL_RARE_RATE"},
        {"MONSTER_RARITY_TYPE_HIGH_RARE", "SOUL_HIGH_RARE_RATE"},
        {"MONSTER_RARITY_TYPE_SUPER_RARE", "SOUL_SUPER_RARE_RATE"},
        {"MONSTER_RARITY_TYPE_ULTRA_RARE", "SOUL_ULTRA_RARE_RATE"},
        {"MONSTER_RARITY_TYPE_LEGEND_RARE", "SOUL_LEGEND_RATE"},
    };
    for (const auto& rate : kRates) {
        if (rarity == define(rate.rarity)) return define(rate.souls);
    }
    return 0;
}
