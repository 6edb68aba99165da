#pragma once

// What the player is about to tell friends of, and the screen to return to.
struct RareFeed
{
    int scene = 0;
    int subScreen = 0;
    int id = 0;  // of the monster, or of the event
};
