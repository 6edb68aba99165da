#pragma once

#include "GameLibs/UserData/UserTable.h"

// The honours that the player has won, and the way to the next.
class UserTitle : public UserTable
{
public:
    explicit UserTitle(UserData& user)
        : UserTable(user, {.path = "/user_title/select.php", .tag = "userTitleSelect"})
    {
    }

private:
    void read(const Reply& reply) override;
};
