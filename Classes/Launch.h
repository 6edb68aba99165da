#pragma once

#include "engine/Application.h"

// The game's hooks for the launch, the change to the background and the return from it.
class LaunchHooks : public engine::Application
{
public:
    bool launched() override;
    void toBackground() override;
    void toForeground() override;
};

// Launches the game on a drawing surface, with its size in pixels. Another call, for a surface
// created anew after a time in the background, only returns the running game.
LaunchHooks& surfaceCreated(int width, int height);

// Chooses the design size and the pictures' resolution for the display's frame size.
void fitDisplay();
