#pragma once

#include <ctime>
#include <vector>

#include "GameLibs/UserData/Records/StageResultData.h"

struct _UserBaseData;
struct EntrySnapshot;

// The rewards of a finished run. The server applies the same rules.

// The values of GetTreasureData::kind.
namespace treasure {
inline constexpr int kStones = 1;
inline constexpr int kGold = 2;
inline constexpr int kItem = 3;
inline constexpr int kMonster = 4;  // the amount is the monster's plus value
inline constexpr int kEventItem = 5;

inline constexpr int kBoxKinds = 3;  // GetTreasureData::boxKind counts them from 1
}  // namespace treasure

// The gold or the stones in all boxes.
int amountOf(int kind, const std::vector<GetTreasureData>& boxes);

// The action points at the server's time `now`: those left after the entry, plus one for each
// `recoverySeconds` since. `me` has the run's experience already, including the refill of a new
// level.
int actionPointsAfterRun(const EntrySnapshot& entry, const _UserBaseData& me, std::time_t now,
                         int recoverySeconds);
