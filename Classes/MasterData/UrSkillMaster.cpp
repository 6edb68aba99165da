#include "Classes/MasterData/UrSkillMaster.h"

namespace {

_UrSkillData::Effect readEffect(const Row& row, std::size_t column)
{
    return {
        .kind = row.number(column),
        .target = row.number(column + 1),
        .tribe = row.number(column + 2),
        .subKind = row.number(column + 3),
        .value = static_cast<float>(row.decimal(column + 4)),
        .value2 = static_cast<float>(row.decimal(column + 5)),
    };
}

}  // namespace

UrSkillMaster::UrSkillMaster() : MasterTable("UrSkillMaster", 11)
{
}

_UrSkillData UrSkillMaster::read(const Row& row) const
{
    if (row.id(0) == 0) return {};  // 0 stands for none, whatever its row says
    return {
        .id = row.id(0),
        .name = std::string(row.text(1)),
        .chargeSeconds = row.number(2),
        .coolSeconds = row.number(3),
        .chargeCost = row.number(4),
        .presentation = row.numbers(5, "_"),
        .effects = {readEffect(row, 6), readEffect(row, 12)},
        .seconds = row.number(18),
        .info = row.lines(19),
    };
}
