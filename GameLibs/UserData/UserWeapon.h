#pragma once

#include "GameLibs/UserData/UserTable.h"
#include "GameLibs/UserData/UserWeaponData.h"

// The weapons and guards that the player owns.
class UserWeapon : public UserTable
{
public:
    explicit UserWeapon(UserData& user)
        : UserTable(user, {.path = "/user_weapon/select.php", .tag = "UserWeaponSelect"})
    {
    }

private:
    void read(const Reply& reply) override;
};
