#pragma once

#include "Classes/Battle/Rules/Field.h"

// Giving ailments to the members of the party that fights, and curing them.
namespace battle {

// The members for whom an ailment is meant.
struct Targets
{
    enum { Tribe = 2, Everybody = 3, ByLot = 4 };

    int rule = 0;    // one of the above; any other means nobody
    int number = 0;  // the tribe, or how many are drawn
};

// Empty places are passed over, and so may be a member whose skill resists the ailment.
void ubNormalGive(Field& field, Ailment ailment, Targets targets, int seconds, float value = 0);

// Cure the party that fights, and the one that waits, of all but Slow.
void ubNormalReset(Field& field);
void ubNormalResetSub(Field& field);

}  // namespace battle
