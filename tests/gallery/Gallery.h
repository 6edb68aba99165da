#pragma once

#include "engine/Director.h"
#include "engine/Node.h"

// A widget, picture or animation on its own, to be looked at: "gallery NAME" shows it, and takes
// the game's options. Defining an entry registers it:
//
//     const Entry kFades("fades", [](Layer& scene) { scene.add(...)->run(fadeIn(1)); });
struct Entry
{
    Entry(const char* name, void (*build)(engine::Layer& scene));

    const char* name;
    void (*build)(engine::Layer& scene);
};
