#include "GameLibs/UserData/Rules/Rewards.h"

#include <algorithm>
#include <string_view>
#include <utility>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/UserData/UserData.h"

bool credit(UserData& user, int kind, int content)
{
    const auto id = static_cast<unsigned>(content);
    if (isRewardKind(kind, "GAME_MONEY")) {
        addGold(user.me, content);
    } else if (isRewardKind(kind, "REAL_MONEY")) {
        addStoneNum(user.me, content);
    } else if (isRewardKind(kind, "LOGIN_MEDAL")) {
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
    if (kind == 0) return false;  // no reward, though a name that the server lacks counts as 0 too
    // The server may use either name.
    constexpr std::pair<std::string_view, const char*> kOtherNames[] = {
        {"GAME_MONEY", "GOLD"}, {"REAL_MONEY", "STONE"}, {"LOGIN_MEDAL", "MEDAL"}};
    const std::string stem = "USER_MAIL_DISTRIBUTION_TYPE_";
    if (kind == define(stem + ending)) return true;
    return std::ranges::any_of(kOtherNames, [&](const auto& names) {
        return names.first == ending && kind == define(stem + names.second);
    });
}
