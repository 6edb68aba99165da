#pragma once

#include "GameLibs/GameData/ServerTable.h"

// What the monster screens remember while the player moves between them. The server knows nothing
// of it; it begins anew whenever the player's data are loaded.
class UserLand : public ServerTable
{
public:
    void select(bool) override { *this = UserLand(); }
    bool checkSelect() override { return true; }
};
