#pragma once

#include <vector>

#include "GameLibs/UserData/Records/GuestUserData.h"

// The state that the adventure's lists share with their host. Choices that the battle and other
// areas need too are in UserAdventureData.
struct AdventureVisit
{
    // The continent, area or dungeon chosen on the shown list; 0: none. The host writes it into the
    // adventure record when the list is left.
    unsigned selection = 0;
    // The guest list as it was drawn last.
    std::vector<_GuestUserData> guests;
};
