#pragma once

// What a monster fetches when it is sold. The server reckons the same.
int sellMonsterPrice(int rarity, int level, int plus);
int sellMonsterSoul(int rarity);
