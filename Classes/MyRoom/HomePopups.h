#pragma once

#include "engine/Node.h"

// What the home room tells by itself.

// How many notices are new, and how many mails wait, if any of these are new.
void createInfoMailNoticePopup(int newNotices, bool hasNewMail);

// The player has logged in often enough for a popup of its own.
bool isLoginBonusDue();
// The reward of this day in a row, and then each one for the number of days during a while.
void createLoginBonuPopup(engine::Node& screen);
