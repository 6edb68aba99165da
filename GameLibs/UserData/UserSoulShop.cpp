#include "GameLibs/UserData/UserSoulShop.h"

void UserSoulShop::read(const Reply& reply)
{
    _counts.clear();
    const Row answer = reply.list(1, ":");
    if (answer.number(0) == 0) return;
    for (const Row& trade : answer.rows(1, "\n", "\t")) {
        if (trade.size() > 1) _counts[trade.id(0)] = trade.number(1);
    }
}
