#pragma once

#include "engine/Sprite.h"

// A pulsing light that draws the eye. All such lights pulse in step.
//
//     item->add(make<AlterationSine>())->setPosition(10, item->size().height);
class AlterationSine : public engine::Node
{
public:
    AlterationSine();
    // A light made of other pictures. Anything placed on the light fades with it.
    AlterationSine(const engine::Ref<engine::Sprite>& base,
                   const engine::Ref<engine::Sprite>& light);

private:
    void updateAnim();

    engine::Sprite* _light;
};
