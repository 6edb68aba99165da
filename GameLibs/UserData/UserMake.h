#pragma once

#include "GameLibs/UserData/UserMakeData.h"
#include "GameLibs/UserData/UserTable.h"

// The workshop's places, and the recipes that the player may use.
class UserMake : public UserTable
{
public:
    explicit UserMake(UserData& user)
        : UserTable(user, {.path = "/user_make/select.php", .tag = "MakeSelect"})
    {
    }

private:
    void read(const Reply& reply) override;
};
