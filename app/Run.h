#pragma once

#include <functional>

#include "app/Guide.h"
#include "app/Options.h"
#include "engine/Application.h"

namespace app {

// Tells the game that there is a surface of so many pixels, and gets to know the game.
using Launch = std::function<engine::Application&(int width, int height)>;

// Lets the game find the built resources; those in the folder `preferred` go first.
void useResources(const std::string& preferred = "");

// Runs a game in a window, or headless, until it ends. Returns the program's exit code.
int run(const Options& options, const Launch& launch, Guide* guide = nullptr);

}  // namespace app
