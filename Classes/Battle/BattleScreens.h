#pragma once

#include "GameLibs/ScreenTable.h"

// The battle and its result screens, which the adventure hosts.
ScreenTable battleScreens();
