#pragma once

#include "GameLibs/GameData/EventAdventureData.h"

class Row;

// The server's lists of events, a row for each.
EventAdventureData readEvent(const Row& row);
// In the list of all that there have ever been.
EventAdventureData readPastEvent(const Row& row);
