#pragma once

#include "engine/Node.h"

// The main menu at the bottom. Each button asks for an area by GameData::requestScene().
class Footer : public engine::Layer
{
public:
    // Once a frame while it is shown.
    void proc() {}
    // The buttons can be pressed, as far as the player has come in the tutorial.
    void setBunttonEnable(bool) {}
    // The scene has changed: other campaigns may stand on the buttons.
    void refresh() {}
};
