#pragma once

#include "engine/Application.h"

// What the game does when the platform starts it, puts it out of sight or brings it back.
class LaunchHooks : public engine::Application
{
public:
    bool launched() override;
    void toBackground() override;
    void toForeground() override;
};

// The renderer's entry: there is a surface of so many pixels. Only the first one launches the game;
// a surface made anew, as after a time in the background, changes nothing.
LaunchHooks& surfaceCreated(int width, int height);

// Chooses the design area and the size of pictures for the frame there is.
void fitDisplay();
