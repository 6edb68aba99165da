#pragma once

#include "GameLibs/UserData/UserPresentBoxData.h"
#include "GameLibs/UserData/UserTable.h"

// The presents that the player has got.
class UserPresentBox : public UserTable
{
public:
    explicit UserPresentBox(UserData& user)
        : UserTable(user, {.path = "/user_present_box/select.php", .tag = "UserPresentSelect"})
    {
    }

private:
    void read(const Reply& reply) override;
};
