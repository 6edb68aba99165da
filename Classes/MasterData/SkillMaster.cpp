#include "Classes/MasterData/SkillMaster.h"

SkillMaster::SkillMaster() : MasterTable("SkillMaster", 8)
{
}

_SkillData SkillMaster::read(const Row& row) const
{
    if (row.id(0) == 0) return {};  // 0 stands for none, whatever its row says
    const auto value = [&row](std::size_t column) {
        return static_cast<float>(row.decimal(column));
    };
    return {
        .id = row.id(0),
        .name = std::string(row.text(2)),
        .effect = row.number(3),
        .subKinds = row.numbers(4, "_"),
        .values = {value(5), value(6), value(7), value(8)},
        .info = row.lines(9),
        .guestSkillId = row.number(11),
    };
}
