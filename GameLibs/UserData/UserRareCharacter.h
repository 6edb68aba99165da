#pragma once

#include "GameLibs/UserData/UserTable.h"

// The rare characters that the player has met.
class UserRareCharacter : public UserTable
{
public:
    explicit UserRareCharacter(UserData& user)
        : UserTable(user,
                    {.path = "/user_rare_character/select.php", .tag = "userRareCharacterSelect"})
    {
    }

private:
    void read(const Reply& reply) override;
};
