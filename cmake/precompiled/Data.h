// The master tables, the player's tables and the state record, with the headers that read them.
#pragma once

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/UserData.h"
#include "cmake/precompiled/Standard.h"
