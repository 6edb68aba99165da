#include "GameLibs/UserData/UserLvData.h"

namespace {

constexpr int kFromTheStart = 10;

}  // namespace

UserLvData::UserLvData() : MasterTable("UserLvData", 6, "csv")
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

int UserLvData::sum(int level, int _UserLvGrowData::*growth) const
{
    int sum = kFromTheStart;
    for (const auto& [reached, growths] : records()) {
        if (reached >= 1 && static_cast<int>(reached) <= level) sum += growths.*growth;
    }
    return sum;
}
