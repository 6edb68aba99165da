#pragma once

#include "standin/server/Call.h"

// What entering a dungeon costs the asking player, and what the record keeps of it.
namespace standin {

// In action points, after the area's campaign and the player's packs. A quest's stage has neither.
long entryCost(const Call& call, const Row& dungeon, bool isQuest);

// The dungeon is no longer new, nor is the stage of its series.
void noteEntry(Call& call, const Row& dungeon);

// Keeps the battle items of the run that begins, in place of those of any earlier run.
Fields confirmBattleItems(Call& call);

}  // namespace standin
