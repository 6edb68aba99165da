#pragma once

#include "Classes/MasterData/MasterData.h"

// As if the game had just been started: with its tables, and all that it downloads.
const MasterData& loadWorld();
