#include "GameLibs/Stage/Panorama.h"

#include <cmath>

#include "engine/Display.h"

using namespace engine;

Panorama::Panorama() : _picture(add(make<Sprite>(nullptr))), _next(add(make<Sprite>(nullptr)))
{
    setTintsChildren(true);
}

void Panorama::setPicture(const Ref<Texture>& picture, float y, float anchor)
{
    for (Sprite* const sprite : {_picture, _next}) {
        sprite->setTexture(picture);
        sprite->setAnchor(0, anchor);
        sprite->setPosition(0, y);
    }
    stopActions();
    setOpacity(255);
    setShift(0);
}

void Panorama::setShift(float x)
{
    const float width = _picture->size().width;
    if (width <= 0) return;
    x = std::fmod(x, width);
    if (x > 0) x -= width;
    const float left = x - display().windowSize().width / 2;
    _picture->setPosition(left, _picture->position().y);
    _next->setPosition(left + width, _next->position().y);
}
