#include "GameLibs/UserData/Rules/GiftRoom.h"

#include <cstdint>

#include "GameLibs/Core/DefineData.h"
#include "GameLibs/UserData/Rules/Rewards.h"
#include "GameLibs/UserData/UserItem.h"

bool GiftRoom::take(int kind, int contentId, int amount)
{
    if (!isRewardKind(kind, "ITEM")) return true;
    int& coming = _coming[contentId];
    const std::int64_t held = _items.getItemNum(static_cast<unsigned>(contentId));
    if (held + coming + amount > defineLimit("USER_ITEM_NUM_MAX")) return false;
    coming += amount;
    return true;
}
