#include "GameLibs/UserData/Rules/GiftRoom.h"

#include <cstdint>

#include "GameLibs/UserData/Rules/Rewards.h"
#include "GameLibs/UserData/UserItem.h"

bool GiftRoom::take(int kind, int contentId, int amount)
{
    if (!isRewardKind(kind, "ITEM")) return true;
    int& coming = _coming[contentId];
    if (!_items.hasRoom(static_cast<unsigned>(contentId), std::int64_t{coming} + amount))
        return false;
    coming += amount;
    return true;
}
