#pragma once

#include "engine/Node.h"

// The bar at the top: level, action points, stones and gold. One for the whole game; it stays as it
// is while it is hidden.
class Header : public engine::Layer
{
public:
    static Header& getInstance();
    static void delInstance();

    // Once a frame while it is shown.
    void proc() {}
};
