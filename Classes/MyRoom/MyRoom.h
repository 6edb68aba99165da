#pragma once

#include "GameLibs/Scene.h"

// Home: where the player arrives, and comes back to.
class MyRoom : public Scene
{
public:
    static ScreenTable screens();

    MyRoom() : Scene(screens()) {}
};
