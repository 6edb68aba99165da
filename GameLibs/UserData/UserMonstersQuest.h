#pragma once

#include "GameLibs/UserData/UserMonstersQuestData.h"
#include "GameLibs/UserData/UserTable.h"

// How far the player has come in the monsters' quests.
class UserMonstersQuest : public UserTable
{
public:
    explicit UserMonstersQuest(UserData& user)
        : UserTable(user, {.path = "/user_monsters_quest/select.php",
                           .tag = "httpConnectUserMonstersQuest"})
    {
    }

private:
    void read(const Reply& reply) override;
};
