#pragma once

#include "GameLibs/Stage/ViewAnime.h"
#include "GameLibs/UserData/Records/UserAdventureData.h"

// The bonus that the server gave a run: an icon in a corner of the battle's view.

// A soul flies to the corner, and leaves the icon there.
void stageBonus(ViewAnime& stage, StageBonus bonus);
// Shows only the icon, for a resumed run.
void stageBonusIcon(ViewAnime& stage, StageBonus bonus);

// The end of a soul's flight: the soul swells once, `arrived` runs, and the soul fades away.
engine::Action soulArrives(const engine::Action& arrived);
