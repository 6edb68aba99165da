#include "GameLibs/UserData/UserGachaPoint.h"

void UserGachaPoint::createUserGachaPointData(unsigned holdingId)
{
    _holdingId = holdingId;
    select();
}

void UserGachaPoint::read(const Reply& reply)
{
    const Row held = reply.list(1, "@");
    _heldPoints = held.number(0);
    _pointFlag = held.number(1) != 0;
    _tradePoints.clear();
    for (const Row& trade : reply.rows(2, "@", ":")) {
        _tradePoints[trade.id(0)] = trade.number(1);
    }
}
