#pragma once

#include "GameLibs/Scene.h"

// The market with its shops and summons.
class Market : public Scene
{
public:
    static ScreenTable screens();

    Market() : Scene(screens()) {}
};
