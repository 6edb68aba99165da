#include "Classes/MasterData/CommandMaster.h"

CommandMaster::CommandMaster() : MasterTable("httpConnectCommandMaster", 14)
{
}

_CommandData CommandMaster::read(const Row& row) const
{
    if (row.id(0) == 0) return {};  // 0 stands for none, whatever its row says
    const double factor = row.decimal(4);
    return {
        .id = row.id(0),
        .name = std::string(row.text(1)),
        .detail = row.lines(2),
        .actionKind = row.number(3),
        .damageFactor = factor < 0 ? 1 : factor,
        .cost = row.number(5),
        .coolSeconds = static_cast<float>(row.decimal(6)),
    };
}
