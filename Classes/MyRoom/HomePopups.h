#pragma once

#include "engine/Node.h"

// The popups that the home room opens by itself.

// Shows the number of new notices and, with new mail, the number of waiting mails.
void createInfoMailNoticePopup(int newNotices, bool hasNewMail);

// True when today's log-in bonus is shown in a popup instead of on the stamp screen.
bool isLoginBonusDue();
// Shows the reward for consecutive log-in days, then each reward for total days within a period.
void createLoginBonuPopup(engine::Node& screen);
