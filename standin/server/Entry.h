#pragma once

#include "standin/server/Call.h"

// The cost of entering a dungeon, and the entry's changes to the player's record.
namespace standin {

// In action points, after the area's campaign and the player's packs. A quest's stage has neither.
long entryCost(const Call& call, const Row& dungeon, bool isQuest);

// Records that the dungeon, and the stage of its series, are no longer new.
void noteEntry(Call& call, const Row& dungeon);

// Keeps the battle items of the run that begins, in place of those of any earlier run.
Fields confirmBattleItems(Call& call);

}  // namespace standin
