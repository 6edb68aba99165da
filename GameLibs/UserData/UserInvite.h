#pragma once

#include "GameLibs/UserData/UserTable.h"

// Who has invited the player.
class UserInvite : public UserTable
{
public:
    explicit UserInvite(UserData& user)
        : UserTable(user, {.path = "/user_invite/check.php", .tag = "UserInviteCheck"})
    {
    }

    // Whoever has invited the player may get something for a new level.
    void incentive();

private:
    void read(const Reply& reply) override;
};
