#include "Classes/MasterData/ActionMaster.h"

namespace {

_ActionData::Condition readCondition(const Row& row, std::size_t column)
{
    return {row.number(column), row.number(column + 1), row.number(column + 2)};
}

}  // namespace

ActionMaster::ActionMaster() : MasterTable("ActionMaster", 16)
{
}

_ActionData ActionMaster::read(const Row& row) const
{
    return {
        .id = row.id(0),
        .kind = row.number(1),
        .target = row.number(2),
        .targets = row.number(3),
        .subKind = row.number(4),
        .value = static_cast<float>(row.decimal(5)),
        .value2 = static_cast<float>(row.decimal(6)),
        .seconds = row.number(7),
        .name = std::string(row.text(8)),
        .conditions = {readCondition(row, 9), readCondition(row, 12)},
        .cycle = row.numbers(15, "_"),
        .priority = row.number(16),
        .cutIn = row.number(17),
        .cutInParameter = row.number(18),
        .presentation = row.number(19),
    };
}
