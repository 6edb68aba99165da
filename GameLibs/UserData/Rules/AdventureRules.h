#pragma once

#include <vector>

#include "GameLibs/UserData/Records/UserAdventureData.h"

class MasterData;

// How the world of the adventure opens, one cleared dungeon after the other.

// Marks the area as cleared, and its continent with it, when this dungeon's clear completes them.
// The dungeon's clear must already be in `progress`. Returns true when the area is newly cleared.
bool checkClearArea(UserAdventureData& progress, const MasterData& master, unsigned dungeonId);

// The continents open to the player, in list order.
std::vector<unsigned> openContinents(const UserAdventureData& progress, const MasterData& master);
std::vector<unsigned> openAreas(const UserAdventureData& progress, const MasterData& master,
                                unsigned continentId);
