#pragma once

#include <vector>

#include "engine/Node.h"

// Lets two nodes share a place: they are seen by turns, for ever, the first one first. Each node
// stays for `staySeconds`, and then one fades out while the other fades in.
void takeTurns(engine::Node& first, engine::Node& second, float staySeconds, float fadeSeconds);

// The same for any number of nodes, without a cross-fade: each fades in, stays for a second,
// and fades out before the next one comes. A single node just stays.
void takeTurns(const std::vector<engine::Node*>& nodes);
