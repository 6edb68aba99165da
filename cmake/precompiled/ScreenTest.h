// The headers of every test that has a player's data or a screen.
#pragma once

#include "cmake/precompiled/Screen.h"
#include "cmake/precompiled/Test.h"
