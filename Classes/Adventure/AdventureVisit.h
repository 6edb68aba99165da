#pragma once

// The state that the adventure's lists share with their host. Choices that the battle and other
// areas need too are in UserAdventureData.
struct AdventureVisit
{
    // The continent, area or dungeon chosen on the shown list; 0: none. The host writes it into the
    // adventure record when the list is left.
    unsigned selection = 0;
};
