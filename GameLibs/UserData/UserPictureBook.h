#pragma once

#include "GameLibs/UserData/UserPictureBookData.h"
#include "GameLibs/UserData/UserTable.h"

// What the player has ever owned.
class UserPictureBook : public UserTable
{
public:
    explicit UserPictureBook(UserData& user)
        : UserTable(user,
                    {.path = "/user_monster_get_log/select.php", .tag = "UserMonsterGetLogSelect"})
    {
    }

private:
    void read(const Reply& reply) override;
};
