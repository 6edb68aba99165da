#pragma once

#include <array>

#include "Classes/MasterData/CharacterKind.h"

// The motions and parts of the animated characters, from the application's files.
class MotionMaster
{
public:
    // Reads the files. May be called from any thread.
    void create();

    // 0 and 2 are ordinary characters, 1 the Dragon, 3 the Golem, 4 the Vajura and 5 the Fernand.
    // Any other number is taken for 0.
    const CharacterKind& find(int kind) const;

private:
    std::array<CharacterKind, 6> _kinds;
};
