#pragma once

#include <map>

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

    using Stages = std::map<unsigned, UserMonstersQuestStageData>;

    // An empty record for a quest that isn't open to the player.
    const UserMonstersQuestData& find(unsigned tribe) const { return valueAt(_progress, tribe); }
    // By difficulty.
    const Stages& stages(unsigned tribe) const { return valueAt(_stages, tribe); }

    // Which quests have the player's monsters opened? Once a frame: true when that is known.
    void checkMonstersQuestReleaseData() { _release.ask(); }
    bool checkCheckMonstersQuestReleaseData();

private:
    void read(const Reply& reply) override;

    std::map<unsigned, UserMonstersQuestData> _progress;
    std::map<unsigned, Stages> _stages;
    Exchange _release{"/user_monsters_quest/release_check.php",
                      "httpConnectMonstersQuestReleaseCheck"};
};
