#include "Classes/Market/Summon/GachaPointHolding.h"

#include "GameLibs/GameData/TimeWindow.h"

// Round 0 is none. After a round's id comes the period in which points are earned; the trade may
// share it.
bool GachaPointHolding::isWhole(const Reply& reply)
{
    return reply.countsNone() || reply.reaches(3);
}

void GachaPointHolding::requestCheckGachaPointDate()
{
    _isChecked = _isEarningOpen = _isTradeOpen = false;
    _exchange.ask();
}

bool GachaPointHolding::checkRequestCheckGachaPointDate(std::time_t now)
{
    return _exchange.check([this, now](const Reply& reply) {
        const TimeWindow earning = readWindow(reply, 2);
        TimeWindow trade = readWindow(reply, 4);
        if (trade.start == 0) trade.start = earning.start;
        if (trade.end == 0) trade.end = earning.end;
        _holdingID = reply.id(1);
        _isChecked = true;
        _isEarningOpen = earning.holdsToEnd(now);
        _isTradeOpen = trade.holdsToEnd(now);
    });
}
