#pragma once

#include <SDL.h>

#include "engine/Display.h"

// What SDL reports of a finger on a touch screen, at a place in window points.
inline SDL_Event fingerEvent(SDL_EventType type, SDL_FingerID finger, engine::Vec place)
{
    const engine::Vec pixel = engine::display().toFrame()(place);
    const engine::Size frame = engine::display().frameSize();
    SDL_Event event{};
    event.type = type;
    event.tfinger.fingerId = finger;
    event.tfinger.x = pixel.x / frame.width;
    event.tfinger.y = pixel.y / frame.height;
    return event;
}
