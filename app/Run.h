#pragma once

#include <functional>

#include "app/Options.h"
#include "engine/Application.h"

namespace app {

// Tells the game that there is a surface of so many pixels, and gets to know the game.
using Launch = std::function<engine::Application&(int width, int height)>;

// Runs a game in a window, or headless, until it ends. Answers the program's exit code.
int run(const Options& options, const Launch& launch);

}  // namespace app
