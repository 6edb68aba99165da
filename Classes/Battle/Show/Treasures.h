#pragma once

#include <string>

#include "GameLibs/Stage/ViewAnime.h"
#include "engine/Call.h"

// The picture of a closed box of rarity 0 to 2.
std::string treasurePicture(int rarity);

// A treasure box of rarity 0 to 2 drops to `at` on the stage after `delay` seconds, and opens. Its
// soul flies to `counter`, a point of the window, and there `arrived` is called.
void addTreasurebox(ViewAnime& stage, int rarity, engine::Vec at, float delay, engine::Vec counter,
                    engine::Call<> arrived);
