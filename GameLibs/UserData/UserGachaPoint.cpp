#include "GameLibs/UserData/UserGachaPoint.h"

void UserGachaPoint::createUserGachaPointData(unsigned holdingId)
{
    _holdingId = holdingId;
    select();
}

void UserGachaPoint::read(const Reply& reply)
{
    const Row held = reply.list(1, "@");
    _points = held.number(0);
    _isNew = held.number(1) != 0;
    _trades.clear();
    for (const Row& trade : reply.rows(2, "@", ":")) {
        _trades[trade.id(0)] = trade.number(1);
    }
}
