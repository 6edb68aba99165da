#pragma once

#include "engine/Director.h"
#include "engine/Node.h"

// One thing that screens are made of, to be looked at: "gallery NAME" shows it, with the game's own
// options. Defining an entry registers it:
//
//     const Entry kFades("fades", [](Layer& scene) { scene.add(...)->run(fadeIn(1)); });
struct Entry
{
    Entry(const char* name, void (*build)(engine::Layer& scene));

    const char* name;
    void (*build)(engine::Layer& scene);
};
