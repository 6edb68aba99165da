#pragma once

#include <vector>

#include "GameLibs/UserData/Records/GuestUserData.h"

// The state that only the adventure's screens share. The player's choices are in UserAdventureData.
struct AdventureVisit
{
    // The guest list as it was drawn last.
    std::vector<_GuestUserData> guests;
};
