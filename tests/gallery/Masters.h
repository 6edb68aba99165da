#pragma once

#include "Classes/MasterData/MasterData.h"

// As if the game had just been started: with its tables, and what it downloads.
const MasterData& loadMasters();
