#pragma once

#include <vector>

#include "GameLibs/UserData/UserAdventureData.h"

class MasterData;

// How the world of the adventure opens, one cleared dungeon after the other.

// What else is cleared by the clear of a dungeon, which has to be among its states: the area, and a
// continent with it. True when the area wasn't before.
bool checkClearArea(UserAdventureData& progress, const MasterData& master, unsigned dungeonId);

// Where the player can go. In the order of the lists.
std::vector<unsigned> openContinents(const UserAdventureData& progress, const MasterData& master);
std::vector<unsigned> openAreas(const UserAdventureData& progress, const MasterData& master,
                                unsigned continentId);
