#pragma once

#include "engine/Node.h"

// A page shown after the start-up's requests: the title, or an account's transfer.
class StartupPage : public engine::Layer
{
public:
    enum class Next { Stay, Title, Game, Transfer };

    // Call once a frame. Returns what comes next; Stay while the page goes on.
    virtual Next proc() = 0;
};
