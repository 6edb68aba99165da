#pragma once

#include "Classes/MasterData/MasterData.h"

// Loads the master tables and the downloaded pictures, as the start of the game does.
const MasterData& loadWorld();
