#include "GameLibs/UserData/UserSoulShop.h"

void UserSoulShop::read(const Reply& reply)
{
    _tradeCounts.clear();
    const Row trades = reply.list(1, ":");  // their number, then a line for each
    if (trades.number(0) == 0) return;
    for (const Row& trade : trades.rows(1, "\n", "\t")) {
        if (trade.size() > 1) _tradeCounts[trade.id(0)] = trade.number(1);
    }
}
