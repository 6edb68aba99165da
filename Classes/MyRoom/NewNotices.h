#pragma once

#include "GameLibs/GameData/GameData.h"

// The home room announces each of the server's notices once. After the first announcement the
// notices' button pulses, until the player presses it.

// True when there are notices to announce.
bool infoNoticeReservation(const GameData& game);
// Returns the number of notices to announce, and marks them as announced. The first call on a
// device sets the mark below even without a notice.
int infoNoticeCheck(const GameData& game);

// True from an announcement until removeInfoMark().
bool isInfoMarked();
void removeInfoMark();
