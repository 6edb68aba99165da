#pragma once

// The rare find that the player is about to post to friends, and the screen to return to.
struct RareFeed
{
    int scene = 0;
    int subScreen = 0;
    int id = 0;  // of the monster, or of the event
};
