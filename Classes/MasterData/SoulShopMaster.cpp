#include "Classes/MasterData/SoulShopMaster.h"

#include "Classes/MasterData/MasterRows.h"

namespace {

SoulTradeData readTrade(const Row& row)
{
    return {
        .soulId = row.id(0),
        .groupId = row.id(1),
        .kind = row.number(2),
        .name = std::string(row.text(3)),
        .text = row.lines(4),
        .price = row.number(5),
        .amount = row.number(6),
        .limit = row.number(7),
        .targetId = row.number(8),
    };
}

}  // namespace

void SoulShopMaster::select(bool ignoresCommonProcessing)
{
    _exchange.ignoreCommonProcessing(ignoresCommonProcessing);
    _exchange.ask();
}

bool SoulShopMaster::checkSelect()
{
    return _exchange.check([this](const Reply& reply) {
        _trades.clear();
        for (const Row& row : masterRows(reply.text(1))) {
            _trades.push_back(readTrade(row));
        }
        _loaded = true;
    });
}
