#pragma once

// The gold and the souls that a sold monster brings. The server computes the same.
int sellMonsterPrice(int rarity, int level, int plus);
int sellMonsterSoul(int rarity);
