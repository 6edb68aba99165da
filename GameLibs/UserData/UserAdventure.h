#pragma once

#include "GameLibs/UserData/UserAdventureData.h"
#include "GameLibs/UserData/UserTable.h"

// How far the player has come in the adventure, and the run that is on.
class UserAdventure : public UserTable
{
public:
    explicit UserAdventure(UserData& user)
        : UserTable(user, {.path = "/user_adventure/select.php", .tag = "DungeonStateSelect"})
    {
    }

    UserAdventureData data;

    // Forgets a run that was broken off: its files on the device.
    static void allDeleteAdventure();

private:
    void read(const Reply& reply) override;
};
