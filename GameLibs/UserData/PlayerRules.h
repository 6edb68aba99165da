#pragma once

#include <ctime>

#include "GameLibs/UserData/UserBaseData.h"

class ExperienceMaster;
class UserLvData;

// What earning and spending do to the player's record. The server keeps the same books.

// --- Currency. Each answers false, and changes nothing, when the player can't pay so much. What
// goes beyond the most that a player can have is lost.

bool addGold(_UserBaseData& me, int gold);
bool addSoul(_UserBaseData& me, int souls);
bool addMedal(_UserBaseData& me, int medals);
inline constexpr int kMostStones = 999999999;
// Paid are only those bought in the store. They are spent last.
bool addStoneNum(_UserBaseData& me, int stones, bool paid = false);

// --- Action points

// Spends or adds some; there may be more than the maximum for a while. `now` is the device's time:
// points that were full begin to come back from there.
void addActpt(_UserBaseData& me, int points, std::time_t now);
void addActptMax(_UserBaseData& me, int points);
// Once a frame, in the server's time: a point comes back when it is time for one.
void checkActpt(_UserBaseData& me, std::time_t now);

// --- Experience

// How many levels the player has gained by it.
int addExp(_UserBaseData& me, int gain, const ExperienceMaster& experience,
           const UserLvData& levels);

// --- The log-in stamp

// The player is owed one, and has got far enough to see it.
bool isLoginStampDue(const _UserBaseData& me, const TutorialData& tutorial);
