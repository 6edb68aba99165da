#pragma once

#include <vector>

#include "engine/Geometry.h"

// A flip-book: the cells of one picture, shown in turn.
struct EffectData
{
    struct Change
    {
        int frame = 0;  // since the effect began
        int cell = 0;   // counted from 1
    };

    int columns = 0;              // cells in a row of the picture
    engine::Size cellSize;        // in points
    std::vector<Change> changes;  // the last one ends the effect
};
