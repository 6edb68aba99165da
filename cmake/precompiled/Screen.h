// The headers that nearly every screen includes. A change to one of them recompiles all screens,
// so a header that only some screens need doesn't belong here.
#pragma once

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/UserData.h"
#include "cmake/precompiled/Standard.h"
#include "engine/Action.h"
#include "engine/Label.h"
#include "engine/Menu.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
