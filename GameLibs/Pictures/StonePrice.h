#pragma once

#include "engine/Node.h"

// Adds a small stone with its middle at `place`, and "×" with the count on its right.
void createStoneNumIcon(engine::Node& parent, engine::Vec place, int count, float countScale = 1);
