#pragma once

#include "GameLibs/GameData/EventAdventureData.h"

class Row;

// The server's lists of events, a row for each.
EventAdventureData readEvent(const Row& row);
// Reads a row of the list of all past and present events.
EventAdventureData readPastEvent(const Row& row);
