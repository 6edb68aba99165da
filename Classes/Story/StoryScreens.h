#pragma once

#include "GameLibs/ScreenTable.h"

// The story scenes, which the adventure hosts.
ScreenTable storyScreens();
