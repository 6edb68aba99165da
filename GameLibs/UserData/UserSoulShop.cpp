#include "GameLibs/UserData/UserSoulShop.h"

#include <utility>

// Field 1 has the number of trades, and a line for each.
bool UserSoulShop::isWhole(const Reply& reply)
{
    const Row trades = reply.list(1, ":");
    return trades.size() > 0 &&
           std::cmp_greater_equal(trades.list(1, "\n").size(), trades.number(0));
}

void UserSoulShop::read(const Reply& reply)
{
    _tradeCounts.clear();
    const Row trades = reply.list(1, ":");
    if (trades.number(0) == 0) return;
    for (const Row& trade : trades.rows(1, "\n", "\t")) {
        if (trade.size() > 1) _tradeCounts[trade.id(0)] = trade.number(1);
    }
}
