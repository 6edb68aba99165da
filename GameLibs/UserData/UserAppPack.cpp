#include "GameLibs/UserData/UserAppPack.h"

void UserAppPack::read(const Reply& reply)
{
    _appPackTimes.clear();
    if (reply.number(1) == 0) return;
    for (const Row& pack : reply.records(2)) {
        _appPackTimes[pack.number(0)] = pack.date(1);
    }
}
