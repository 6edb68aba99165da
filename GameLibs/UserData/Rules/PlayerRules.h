#pragma once

#include <ctime>

class ExperienceMaster;
class UserLvData;
struct TutorialData;
struct _UserBaseData;

// The rules of earning and spending, applied to the player's record. The server applies the same
// rules.

// --- Currency. Each function returns false, and changes nothing, when the player can't pay the
// amount. Any amount above the player's maximum is lost, but for stones.

bool addGold(_UserBaseData& me, int gold);
bool addSoul(_UserBaseData& me, int souls);
bool addMedal(_UserBaseData& me, int medals);
inline constexpr int kMostStones = 999999999;
// `paid` marks stones bought in the store. Paid stones are spent last.
bool addStoneNum(_UserBaseData& me, int stones, bool paid = false);

// --- Action points

// Spends or adds action points; there may be more than the maximum for a while. `now` is the
// server's time: the recovery starts then if the points were full.
void addActpt(_UserBaseData& me, int points, std::time_t now);
// Raises or lowers the maximum, which is at most 999, and fills the points up to it. No screen
// does.
void addActptMax(_UserBaseData& me, int points);
// Call once a frame with the server's time: restores an action point when one is due.
void checkActpt(_UserBaseData& me, std::time_t now);

// --- Experience

// Adds experience, and returns the number of levels gained.
int addExp(_UserBaseData& me, int gain, const ExperienceMaster& experience,
           const UserLvData& levels);

// --- The log-in stamp

// True when the player is owed a stamp and is far enough in the tutorial to see it.
bool isLoginStampDue(const _UserBaseData& me, const TutorialData& tutorial);
