#pragma once

#include "GameLibs/UserData/IdTable.h"

// The guises that the player owns.
class UserAvatar : public IdTable
{
public:
    explicit UserAvatar(UserData& user)
        : IdTable(user, {.path = "/user_avatar/select.php",
                         .tag = "userAvatarSelect",
                         .reply = Content::counted(3, 1)})
    {
    }

    // Records an avatar that the server has already granted.
    void addAvatarData(unsigned avatarId) { _ids.insert(avatarId); }
};
