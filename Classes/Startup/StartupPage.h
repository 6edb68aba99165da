#pragma once

#include "engine/Node.h"

// What the start-up shows once it has nothing left to ask: the title, or an account's transfer.
class StartupPage : public engine::Layer
{
public:
    enum class Next { Stay, Title, Game, Transfer };

    // Once a frame. Answers what comes after this page; Stay, or itself, while it goes on.
    virtual Next proc() = 0;
};
