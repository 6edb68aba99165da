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

    // Which quests have the player's monsters opened? Once a frame: true when that is known.
    void checkMonstersQuestReleaseData() { _release.ask(); }
    bool checkCheckMonstersQuestReleaseData();

private:
    void read(const Reply& reply) override;

    Exchange _release{"/user_monsters_quest/release_check.php",
                      "httpConnectMonstersQuestReleaseCheck"};
};
