#pragma once

#include "GameLibs/GameData/Place.h"

// The rare find that the player is about to post to friends, and the screen to return to.
struct RareFeed
{
    Place back;
    unsigned id = 0;  // of the monster, or of the event
};
