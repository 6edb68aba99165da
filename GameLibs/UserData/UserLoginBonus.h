#pragma once

#include "GameLibs/UserData/UserTable.h"

// How often the player has logged in, for each bonus.
class UserLoginBonus : public UserTable
{
public:
    explicit UserLoginBonus(UserData& user)
        : UserTable(user, {.path = "/user_login_bonus/select.php", .tag = "userLoginBonusSelect"})
    {
    }

private:
    void read(const Reply& reply) override;
};
