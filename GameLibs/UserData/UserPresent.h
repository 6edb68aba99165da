#pragma once

#include "GameLibs/UserData/UserTable.h"

// The presents that the player wishes for, and has sent.
class UserPresent : public UserTable
{
public:
    explicit UserPresent(UserData& user)
        : UserTable(user, {.path = "/user_present/select.php", .tag = "userPresentSelect"})
    {
    }

private:
    void read(const Reply& reply) override;
};
