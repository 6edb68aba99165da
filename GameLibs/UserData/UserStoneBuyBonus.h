#pragma once

#include "GameLibs/UserData/UserTable.h"

// What the player gets for having bought stones.
class UserStoneBuyBonus : public UserTable
{
public:
    explicit UserStoneBuyBonus(UserData& user)
        : UserTable(user, {.path = "/user_stone_buy_bonus/select.php", .tag = "UserStoneBuyBonus"})
    {
    }

private:
    void read(const Reply& reply) override;
};
