#pragma once

#include "GameLibs/GameData/EventAdventureData.h"

class Row;

// Reads a row of the list of current events.
EventAdventureData readEvent(const Row& row);
// Reads a row of the list of all past and present events.
EventAdventureData readPastEvent(const Row& row);
