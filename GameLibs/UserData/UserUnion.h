#pragma once

#include "GameLibs/UserData/GuestUserData.h"
#include "GameLibs/UserData/UserTable.h"

// The other players: the union, those who want to join, and guests.
class UserUnion : public UserTable
{
public:
    explicit UserUnion(UserData& user)
        : UserTable(user, {.path = "/user_friend/select_all.php", .tag = "GetFriend"})
    {
    }

private:
    void read(const Reply& reply) override;
};
