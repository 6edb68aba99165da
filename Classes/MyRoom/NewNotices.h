#pragma once

#include "GameLibs/GameData/GameData.h"

// The home room announces each of the server's notices once. After the first announcement its
// button for them attracts the eye, until the player presses it.

// There are some to announce.
bool infoNoticeReservation(const GameData& game);
// How many there are. From now on they have been announced.
int infoNoticeCheck(const GameData& game);

bool isInfoMarked();
void removeInfoMark();
