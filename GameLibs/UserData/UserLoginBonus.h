#pragma once

#include <map>

#include "GameLibs/UserData/UserTable.h"

// How often the player has logged in, for each bonus.
class UserLoginBonus : public UserTable
{
public:
    explicit UserLoginBonus(UserData& user)
        : UserTable(user, {.path = "/user_login_bonus/select.php",
                           .tag = "userLoginBonusSelect",
                           .reply = Content::counted(3, 3)})
    {
    }

    // By the place of the bonus in the settings' list, from 1.
    const std::map<unsigned, int>& records() const { return _loginBonusValues; }

private:
    void read(const Reply& reply) override;

    std::map<unsigned, int> _loginBonusValues;
};
