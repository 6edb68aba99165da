#pragma once

#include "GameLibs/Stage/ViewAnime.h"

// The bonus that the server gave a run, kind 1 to 6: an icon in a corner of the battle's view.

// A soul flies to the corner, and leaves the icon there.
void stageBonus(ViewAnime& stage, int kind);
// Shows only the icon, for a resumed run. Any other kind shows nothing.
void stageBonusIcon(ViewAnime& stage, int kind);

// The end of a soul's flight: the soul swells once, `arrived` runs, and the soul fades away.
engine::Action soulArrives(const engine::Action& arrived);
