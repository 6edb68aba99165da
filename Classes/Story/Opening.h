#pragma once

#include "GameLibs/Scene.h"

// The host of the opening story on the first launch.
class Opening : public Scene
{
public:
    static ScreenTable screens();

    Opening() : Scene(screens()) {}
};
