#pragma once

#include <vector>

#include "engine/Node.h"

// Lets two nodes share a place: they are seen by turns, for ever, the first one first. Each stays
// for some seconds, and then one fades out while the other fades in.
void takeTurns(engine::Node& first, engine::Node& second, float stay, float fade);

// The same for any number of nodes, which are gone in between: each appears, stays for a second,
// and disappears before the next one. A single one just stays.
void takeTurns(const std::vector<engine::Node*>& nodes);
