#pragma once

#include "GameLibs/Scene.h"

// The workshop, where items are made, refined and sold.
class Make : public Scene
{
public:
    static ScreenTable screens();

    Make() : Scene(screens()) {}
};
