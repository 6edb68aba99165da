#include "Classes/MasterData/AreaMaster.h"

AreaMaster::AreaMaster() : MasterTable("AreaMaster", 0, Empty::IsAnError)
{
}

_AreaData AreaMaster::read(const Row& row) const
{
    return {
        .id = row.id(0),
        .clearKind = row.number(1),
        .name = std::string(row.text(2)),
        .finalDungeon = row.id(4),
        .dungeons = row.ids(5, ":"),
        .rankingId = row.number(6),
        .seriesParent = row.number(7),
        .entryLimit = row.number(8),
        .restrictionKind = row.number(10),
        .restriction = row.number(11),
        .twoParties = row.flag(12),
        .openType = row.number(14),
        .openCost = readGoods(row, 15),
        .openSeconds = row.number(16),
        .order = row.number(17),
        .extra = row.flag(18),
        .detailRow = row.flag(19),
    };
}
