#pragma once

#include "engine/Sprite.h"

// A picture as wide as the window or wider, repeated endlessly to both sides. The node's
// position is the middle of the window's width.
class Panorama : public engine::Node
{
public:
    Panorama();

    // A null picture shows nothing. `anchor` is the vertical anchor.
    void setPicture(const engine::Ref<engine::Texture>& picture, float y, float anchor);
    // Shifts the panorama `x` points to the right of its starting place.
    void setShift(float x);

private:
    engine::Sprite* _picture;
    engine::Sprite* _next;  // a copy, to the right of _picture
};
