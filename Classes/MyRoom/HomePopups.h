#pragma once

#include "engine/Node.h"

// The popups that the home room opens by itself.

// How many notices are new, and how many mails wait, if any of these are new.
void createInfoMailNoticePopup(int newNotices, bool hasNewMail);

// The player has logged in often enough for a popup of its own.
bool isLoginBonusDue();
// Shows the reward for consecutive log-in days, then each reward for total days within a period.
void createLoginBonuPopup(engine::Node& screen);
