#pragma once

#include <functional>
#include <string>

#include "GameLibs/Stage/ViewAnime.h"

// The picture of a closed box of rarity 0 to 2.
std::string treasurePicture(int rarity);

// A treasure box of rarity 0 to 2 drops to `at` on the stage after `delay` seconds, and opens. Its
// soul flies to `counter`, a point of `target`, and there `arrived` is called, while `target`
// lives.
void addTreasurebox(ViewAnime& stage, int rarity, engine::Vec at, float delay, engine::Node& target,
                    engine::Vec counter, std::function<void()> arrived);
