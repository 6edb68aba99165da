#pragma once

#include "GameLibs/Stage/ViewAnime.h"

// The game's stage as the player sees it: between header and list, or, for a battle, tall and
// alone. Popups open over it.
ViewAnime& addStage(engine::Layer& scene, bool battle = false);
