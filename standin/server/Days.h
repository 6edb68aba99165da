#pragma once

#include "standin/server/Call.h"

namespace standin {

// Answers after time has done its work on the player: action points come back, and a new day brings
// a stamp on the log-in card.
Script inTime(Script script);

}  // namespace standin
