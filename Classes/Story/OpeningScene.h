#pragma once

#include "GameLibs/Scene.h"

// The host of the opening story on the first launch.
class OpeningScene : public Scene
{
public:
    static ScreenTable screens();

    OpeningScene() : Scene(screens()) {}
};
