#pragma once

#include "standin/server/Call.h"

namespace standin {

// Wraps a script so that elapsed time is applied to the player first: action points come back, and
// a new day brings a stamp on the log-in card.
Script inTime(Script script);

}  // namespace standin
