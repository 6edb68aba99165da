#pragma once

#include "engine/Node.h"

// Lets two nodes share a place: they are seen by turns, for ever, the first one first. Each stays
// for some seconds, and then one fades out while the other fades in.
void takeTurns(engine::Node& first, engine::Node& second, float stay, float fade);
