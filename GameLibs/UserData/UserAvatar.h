#pragma once

#include "GameLibs/UserData/UserTable.h"

// The guises that the player owns.
class UserAvatar : public UserTable
{
public:
    explicit UserAvatar(UserData& user)
        : UserTable(user, {.path = "/user_avatar/select.php", .tag = "userAvatarSelect"})
    {
    }

private:
    void read(const Reply& reply) override;
};
