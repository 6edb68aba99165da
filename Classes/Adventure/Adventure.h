#pragma once

#include "GameLibs/Scene.h"

// The way from the continents into a dungeon. It also hosts the battle and the story.
class Adventure : public Scene
{
public:
    static ScreenTable screens();

    Adventure() : Scene(screens()) {}
};
