#pragma once

// What the adventure's screens tell their host and each other. The choices that the battle and the
// other areas need too are in UserAdventureData.
struct AdventureVisit
{
    // The continent, area or dungeon chosen on the shown list; 0: none. The host writes it into the
    // adventure record when the list is left.
    unsigned selection = 0;
};
