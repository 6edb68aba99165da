#pragma once

#include "GameLibs/Scene.h"

// The book of all that the player has collected and seen.
class PictureBook : public Scene
{
public:
    static ScreenTable screens();

    PictureBook() : Scene(screens()) {}
};
