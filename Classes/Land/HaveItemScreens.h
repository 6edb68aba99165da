#pragma once

#include "GameLibs/ScreenTable.h"

// The land's three screens of owned items, under the numbers that they have in the status area.
ScreenTable haveItemScreens();
