#pragma once

#include "engine/Sprite.h"

// A light that fades and shines again, and so says: look here. All of them go together.
//
//     item->add(make<AlterationSine>())->setPosition(10, item->size().height);
class AlterationSine : public engine::Node
{
public:
    AlterationSine();
    // With other pictures. What lies on the light fades along.
    AlterationSine(const engine::Ref<engine::Sprite>& base,
                   const engine::Ref<engine::Sprite>& light);

private:
    void updateAnim();

    engine::Sprite* _light;
};
