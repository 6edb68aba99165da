#pragma once

namespace engine {

// The game as the platform sees it. Its life-cycle functions are called between two steps.
class Application
{
public:
    virtual ~Application() = default;

    // Called once, when there is a surface to draw on.
    virtual bool launched() = 0;
    virtual void toBackground() = 0;
    virtual void toForeground() = 0;
};

}  // namespace engine
