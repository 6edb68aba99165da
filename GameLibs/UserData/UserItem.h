#pragma once

#include "GameLibs/UserData/UserItemData.h"
#include "GameLibs/UserData/UserTable.h"

// The items that the player holds, and those that work for a time.
class UserItem : public UserTable
{
public:
    explicit UserItem(UserData& user)
        : UserTable(user, {.path = "/user_item/select.php", .tag = "UserItemSelect"})
    {
    }

private:
    void read(const Reply& reply) override;
};
