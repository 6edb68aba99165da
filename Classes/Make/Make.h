#pragma once

#include "GameLibs/Scene.h"

// The workshop, where items are made, refined and sold. Its screens keep the player's choices in
// UserMake::choice, which outlasts a visit.
class Make : public Scene
{
public:
    static ScreenTable screens();

    Make() : Scene(screens()) {}

    void create(Place first) override;
};
