#include "GameLibs/UserData/UserLvData.h"

#include "GameLibs/Core/ToInt.h"

namespace {

constexpr int kCsvNumber = 6;
constexpr int kBaseValue = 10;  // of the union's room and the hero's gauge

}  // namespace

UserLvData::UserLvData() : MasterTable("UserLvData", kCsvNumber, Empty::IsAnError, "csv")
{
}

_UserLvGrowData UserLvData::read(const Row& row) const
{
    return {
        .actionPointMax = row.number(1),
        .unionRoom = row.number(2),
        .heroGauge = row.number(3),
    };
}

int UserLvData::sum(int level, int _UserLvGrowData::* growth) const
{
    double sum = kBaseValue;
    for (const auto& [reached, growths] : records()) {
        if (reached >= 1 && static_cast<int>(reached) <= level) sum += growths.*growth;
    }
    return toInt(sum);
}
