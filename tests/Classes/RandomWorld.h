#pragma once

#include <string>

#include "tests/Classes/TestBed.h"

// Gives the game another world, as another server might have it: some tables are emptied, cut,
// reversed or doubled, some windows of time lie elsewhere, some kinds and amounts have changed
// rows. The player has made other choices: options, title, guise, party. The same seed makes the
// same world. Returns the changes in one line.
//
// VELNOR_TABLES="others choices" makes only those of the seed's changes, to find the one that a
// test fails for.
std::string changeWorld(ServerTables& world, int seed, std::time_t now);

// What an operator does during play: changes one of the tables that hold events, campaigns and
// offers, or none.
std::string changeOffers(ServerTables& world, int seed, std::time_t now);
