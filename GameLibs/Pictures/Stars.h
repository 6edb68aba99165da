#pragma once

#include <string>

#include "engine/Sprite.h"

inline constexpr int kStarsPerRow = 5;

// A rarity as "★★★".
std::string createRarityStar(int rarity);
// The same as pictures. The first star stands one star's width right of `place`; more than five
// stars are smaller and fill two rows.
void createRarityStar(engine::Node& panel, int rarity, engine::Vec place);
// The board that spells a rarity out.
engine::Ref<engine::Sprite> createRareBoard(int rarity);
