#pragma once

#include "GameLibs/Scene.h"

// The player's status, and the dealings with other players.
class Status : public Scene
{
public:
    static ScreenTable screens();

    Status() : Scene(screens()) {}
};
