#include "GameLibs/UserData/RewardTables.h"

#include <utility>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/UserData/UserData.h"

ServerTable* findRewardTable(UserData& user, int kind)
{
    const std::pair<const char*, ServerTable*> tables[] = {
        {"USER_MAIL_DISTRIBUTION_TYPE_MONSTER", &user.monsters},
        {"USER_MAIL_DISTRIBUTION_TYPE_WEAPON", &user.weapons},
        {"USER_MAIL_DISTRIBUTION_TYPE_ITEM", &user.items},
        {"USER_MAIL_DISTRIBUTION_TYPE_AVATAR", &user.avatars},
        {"USER_MAIL_DISTRIBUTION_TYPE_TITLE", &user.titles},
    };
    for (const auto& [name, table] : tables) {
        if (kind == define(name)) return table;
    }
    return nullptr;
}

bool isRewardKind(int kind, const std::string& ending)
{
    return kind == define("USER_MAIL_DISTRIBUTION_TYPE_" + ending);
}
