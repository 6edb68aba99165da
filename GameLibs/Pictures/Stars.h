#pragma once

#include <string>

#include "engine/Sprite.h"

// A rarity as "★★★", with five in a line.
std::string createRarityStar(int rarity);
// The same as pictures. The place is that of the gap before the first star; more than five stars
// stand smaller, in two rows.
void createRarityStar(engine::Node& panel, int rarity, engine::Vec place);
// The board that spells a rarity out.
engine::Ref<engine::Sprite> createRareBoard(int rarity);
