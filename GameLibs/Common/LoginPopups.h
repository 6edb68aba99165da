#pragma once

#include <vector>

// The popups of the log-in bonuses, for the stamp screen and for home. Each fills the shared popup;
// the caller adds the button.
namespace LoginPopups {

// The total log-in bonuses that are due today, by their position in the settings, from 1.
std::vector<unsigned> getTotalLoginID();

// The reward of a cell of the stamp card, named if it has no icon. LoginSettings.h explains type
// and value.
void popCreate(int type, int value);
// Whether consecutive log-in days have a reward today or later.
bool hasConsecutivePop();
// That reward, or the number of days until then.
void consecutivePopCreate();
// The reward of one of getTotalLoginID().
void totalLoginPopCreate(unsigned position);

}  // namespace LoginPopups
