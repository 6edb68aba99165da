#pragma once

#include <array>

#include "Classes/MasterData/CharacterKind.h"

// How animated characters move, and what they are put together from. It comes with the application.
class MotionMaster
{
public:
    MotionMaster();

    // From any thread.
    void load();

    // 0 and 2 are ordinary characters, 1 the Dragon, 3 the Golem, 4 the Vajura and 5 the Fernand.
    // Any other number is taken for 0.
    const CharacterKind& find(int kind) const;

private:
    std::array<CharacterKind, 6> _kinds;
};
