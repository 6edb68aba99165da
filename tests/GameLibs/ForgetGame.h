#pragma once

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/UserData.h"

// Forgets the player, the master data and the game's state, so that the next test begins anew.
inline void forgetGame()
{
    UserData::delInstance();
    MasterData::delInstance();
    GameData::delInstance();
}
