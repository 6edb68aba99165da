#include "Classes/Market/Shops/ShopRules.h"

#include <algorithm>
#include <cstdint>
#include <string_view>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/Rewards.h"
#include "GameLibs/UserData/UserData.h"

using CPPMyStd::createTimeString;

Obstacle findObstacle(const OfferTerms& terms, int funds)
{
    if (funds < terms.price) return Obstacle::TooDear;
    if (terms.isSoldOut()) return Obstacle::SoldOut;
    return terms.overflows ? Obstacle::Overflow : Obstacle::None;
}

bool wouldOverflow(const UserData& user, const Goods& goods, int sets)
{
    if (isRewardKind(goods.kind, "ITEM"))
        return user.items.checkItemOver(static_cast<unsigned>(goods.id), goods.count * sets);
    const auto passes = [&](int owned, std::string_view limit) {
        return owned + std::int64_t{goods.id} * sets > defineLimit(limit);
    };
    if (isRewardKind(goods.kind, "GAME_MONEY"))
        return passes(user.me.gold, "USER_DATA_GAME_MONEY_MAX");
    if (isRewardKind(goods.kind, "LOGIN_MEDAL"))
        return passes(user.me.medals, "USER_DATA_LOGIN_MEDAL_MAX");
    if (isRewardKind(goods.kind, "SOUL")) return passes(user.me.souls, "USER_DATA_SOUL_MAX");
    return false;
}

bool isOwned(const UserData& user, const Goods& goods)
{
    const auto id = static_cast<unsigned>(goods.id);
    return (isRewardKind(goods.kind, "TITLE") && user.titles.records().contains(id)) ||
           (isRewardKind(goods.kind, "AVATAR") && user.avatars.records().contains(id));
}

std::vector<int> listPacks(const std::map<int, AppPackData>& packs, const AppPackTimes& bought,
                           std::time_t now)
{
    std::map<int, int> idsByOrder;
    for (const auto& [id, pack] : packs) {
        const bool isBought = bought.contains(id) && bought.at(id) != 0;
        if (!isBought && pack.sale.holdsToEnd(now)) idsByOrder[pack.order] = id;
    }
    std::vector<int> ids;
    for (const auto& [order, id] : idsByOrder) {
        ids.push_back(id);
    }
    return ids;
}

int raiseBoxLevel(int level, int levels, int highestLevel)
{
    return std::max(level, std::min(level + levels, highestLevel));
}

TimeLeft createAppPackBuyTimeString(long seconds)
{
    if (seconds > kSecondsPerHour) return {createTimeString(seconds, CPPMyStd::kAllHours), "Hour"};
    return {createTimeString(seconds, CPPMyStd::kMinutes), "Minuts"};
}

TimeLeft createBeginnerTimeString(long seconds)
{
    if (seconds >= kSecondsPerHour) return {createTimeString(seconds, CPPMyStd::kAllHours), "Hour"};
    if (seconds >= kSecondsPerMinute)
        return {createTimeString(seconds, CPPMyStd::kMinutes), "Minuts"};
    return {createTimeString(seconds, CPPMyStd::kSeconds), "Second"};
}
