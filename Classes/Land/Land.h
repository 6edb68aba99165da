#pragma once

#include "GameLibs/Scene.h"

// The player's land, where monsters are looked after.
class Land : public Scene
{
public:
    static ScreenTable screens();

    Land() : Scene(screens()) {}
};
