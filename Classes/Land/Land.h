#pragma once

#include "GameLibs/Scene.h"

// The player's land, where monsters are looked after. The host decides who stands on the stage
// after each change of screen.
class Land : public Scene
{
public:
    static ScreenTable screens();

    Land() : Scene(screens()) {}

    void create(Place first) override;
    void changeSubScene(Place next) override;
    void leave() override;
};
