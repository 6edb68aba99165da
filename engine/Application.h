#pragma once

namespace engine {

// The game, as the platform sees it: what it is told about its own life, between two steps.
class Application
{
public:
    virtual ~Application() = default;

    // Once, when there is something to draw on.
    virtual bool launched() = 0;
    virtual void toBackground() = 0;
    virtual void toForeground() = 0;
};

}  // namespace engine
