#include "GameLibs/UserData/Rules/Rewards.h"

#include <utility>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/UserData/UserData.h"

bool credit(UserData& user, int kind, int content)
{
    const auto id = static_cast<unsigned>(content);
    if (isRewardKind(kind, "GOLD")) {
        addGold(user.me, content);
    } else if (isRewardKind(kind, "STONE")) {
        addStoneNum(user.me, content);
    } else if (isRewardKind(kind, "MEDAL")) {
        addMedal(user.me, content);
    } else if (isRewardKind(kind, "SOUL")) {
        addSoul(user.me, content);
    } else if (isRewardKind(kind, "TITLE")) {
        user.titles.addTitleData(id, false);
    } else if (isRewardKind(kind, "AVATAR")) {
        user.avatars.addAvatarData(id);
    } else {
        return false;
    }
    return true;
}

ServerTable* findRewardTable(UserData& user, int kind)
{
    const std::pair<const char*, ServerTable*> tables[] = {
        {"MONSTER", &user.monsters}, {"WEAPON", &user.weapons}, {"ITEM", &user.items},
        {"AVATAR", &user.avatars},   {"TITLE", &user.titles},
    };
    for (const auto& [ending, table] : tables) {
        if (isRewardKind(kind, ending)) return table;
    }
    return nullptr;
}

bool isRewardKind(int kind, const std::string& ending)
{
    return kind == define("USER_MAIL_DISTRIBUTION_TYPE_" + ending);
}
