#pragma once

#include "GameLibs/UserData/IdTable.h"

// The rare characters that the player has met.
class UserRareCharacter : public IdTable
{
public:
    explicit UserRareCharacter(UserData& user)
        : IdTable(user, {.path = "/user_rare_character/select.php",
                         .tag = "userRareCharacterSelect",
                         .reply = Content::counted(3, 1)})
    {
    }
};
