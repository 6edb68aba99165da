#pragma once

#include "engine/Sprite.h"

// A pulsing light that draws the eye. All such lights pulse in step.
class AlterationSine : public engine::Node
{
public:
    // Adds a light on a button's upper edge, near its left corner.
    static AlterationSine* viewSine(engine::Node& button);

    AlterationSine();

private:
    void updateAnim();

    engine::Sprite* _light;
};
