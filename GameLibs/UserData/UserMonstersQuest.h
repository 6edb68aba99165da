#pragma once

#include <map>
#include <set>
#include <utility>
#include <vector>

#include "GameLibs/UserData/Records/UserMonstersQuestData.h"
#include "GameLibs/UserData/UserTable.h"

// How far the player has come in the monsters' quests. A `tribe` is here a family of monsters,
// under the id of the monster that represents it.
class UserMonstersQuest : public UserTable
{
public:
    explicit UserMonstersQuest(UserData& user)
        : UserTable(user, {.path = "/user_monsters_quest/select.php",
                           .tag = "httpConnectUserMonstersQuest",
                           .reply = Content::such(isWhole)})
    {
    }

    using Stages = std::map<unsigned, UserMonstersQuestStageData>;

    // An empty record for a quest that isn't open to the player.
    const UserMonstersQuestData& getUserMonstersQuestData(unsigned tribe) const
    {
        return valueAt(_questProgress, tribe);
    }
    // The tribe's stages, by difficulty.
    const Stages& stages(unsigned tribe) const { return valueAt(_questStages, tribe); }
    const UserMonstersQuestStageData& getUserMonstersQuestStageData(unsigned tribe,
                                                                    unsigned difficulty) const
    {
        return valueAt(stages(tribe), difficulty);
    }
    // Stores the number of entries that the server's reply to an entry reports.
    void setEntries(unsigned tribe, unsigned difficulty, unsigned entries);

    // Logs progress, stages and new quests.
    void debugViewAllData() const;

    // --- New quests. The device remembers them until the player has looked.

    // Asks which quests the player's monsters have opened. Poll the check once a frame.
    void checkMonstersQuestReleaseData() { _release.ask(); }
    bool checkCheckMonstersQuestReleaseData();

    // Returns the unannounced quests and clears them; the caller announces them.
    std::set<unsigned> takeReleaseNotifications()
    {
        return std::exchange(_releaseNotifications, {});
    }
    // True for a new quest that the player hasn't looked at yet.
    bool checkNewReleaseData(unsigned tribe) const { return _newReleaseIds.contains(tribe); }
    // Removes the new mark from quests that the player has looked at.
    void deleteNewReleaseData(const std::vector<unsigned>& tribes);

    // The quest and the difficulty that the player has just cleared in full, until a popup has
    // announced them; 0: none.
    unsigned lastClearQuestId = 0;
    int lastClearStageIndex = 0;

private:
    static bool isWhole(const Reply& reply);
    void read(const Reply& reply) override;
    void makeNewUserMonstersQuestData(unsigned tribe);
    void updateNowDifficulty(unsigned tribe, unsigned difficulty);
    void readRelease(const Reply& reply);

    std::map<unsigned, UserMonstersQuestData> _questProgress;
    std::map<unsigned, Stages> _questStages;
    std::set<unsigned> _newReleaseIds;
    std::set<unsigned> _releaseNotifications;
    Exchange _release{{.path = "/user_monsters_quest/release_check.php",
                       .tag = "httpConnectMonstersQuestReleaseCheck",
                       .reply = Content::fields(1),
                       .pays = true}};
};
