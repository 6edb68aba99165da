#include "GameLibs/UserData/Rules/RunRules.h"

#include <algorithm>
#include <cstdint>
#include <limits>

#include "GameLibs/Core/ToInt.h"
#include "GameLibs/UserData/Records/UserAdventureData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"

int amountOf(int kind, const std::vector<GetTreasureData>& boxes)
{
    std::int64_t sum = 0;
    for (const GetTreasureData& box : boxes) {
        if (box.kind == kind) sum += box.amount;
    }
    return static_cast<int>(std::clamp<std::int64_t>(sum, 0, std::numeric_limits<int>::max()));
}

int actionPointsAfterRun(const EntrySnapshot& entry, const _UserBaseData& me, std::time_t now,
                         int recoverySeconds)
{
    const int left = toInt(1.0 * entry.actionPoints - entry.cost);
    std::int64_t points = left;
    if (recoverySeconds > 0)
        points +=
            std::max<std::int64_t>(0, std::int64_t{now} - entry.recoveredAt) / recoverySeconds;
    if (entry.level < me.level && me.actionPointMax > left) points = me.actionPoints;
    // What the entry has left above the maximum stays.
    return static_cast<int>(std::min<std::int64_t>(points, std::max(left, me.actionPointMax)));
}
