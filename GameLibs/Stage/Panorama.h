#pragma once

#include "engine/Sprite.h"

// A picture as wide as the window or wider, which goes on for ever to both sides when it is moved.
// Its place is the middle of the window's width.
class Panorama : public engine::Node
{
public:
    Panorama();

    // Nothing without a picture. The anchor is that of its height.
    void setPicture(const engine::Ref<engine::Texture>& picture, float y, float anchor);
    // So far to the right of where it was at first.
    void setShift(float x);

private:
    engine::Sprite* _picture;
    engine::Sprite* _next;  // the same, to the right of it
};
