#include "GameLibs/Pictures/GoodsNames.h"

#include <utility>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/UserData/Rules/Rewards.h"

GoodsName findGoodsName(int kind, unsigned id)
{
    if (kind == 0) return {};
    const MasterData& master = MasterData::getInstance();
    const std::string& pieces = generalText("NumUnit");
    const std::pair<const char*, GoodsName> kinds[] = {
        {"GAME_MONEY", {"ゴールド", "ゴールド"}},
        {"REAL_MONEY", {"魔王石", pieces}},
        {"WEAPON", {master.items.find(id).name, pieces}},
        {"ITEM", {master.items.find(id).name, pieces}},
        {"MONSTER", {master.monsters.find(id).name, generalText("MonsterUnit")}},
        {"AVATAR", {master.avatars.find(id).name, pieces}},
    };
    for (const auto& [name, goods] : kinds) {
        if (isRewardKind(kind, name)) return goods;
    }
    return {};
}
