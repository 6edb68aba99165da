#pragma once

#include <map>
#include <set>
#include <utility>
#include <vector>

#include "GameLibs/UserData/UserMonstersQuestData.h"
#include "GameLibs/UserData/UserTable.h"

// How far the player has come in the monsters' quests. A tribe is here a family of monsters, known
// by the one that stands for it.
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
    const UserMonstersQuestData& getUserMonstersQuestData(unsigned tribe) const
    {
        return valueAt(_progress, tribe);
    }
    // By difficulty.
    const Stages& stages(unsigned tribe) const { return valueAt(_stages, tribe); }
    bool isReleaseMonstersQuest(unsigned tribe, unsigned difficulty) const;
    // Stores the number of entries that the server's reply to an entry reports.
    void setEntries(unsigned tribe, unsigned difficulty, unsigned entries);

    // Logs progress, stages and new quests.
    void debugViewAllData() const;

    // --- New quests. The device remembers them until the player has looked.

    // Asks which quests the player's monsters have opened. Poll the check once a frame.
    void checkMonstersQuestReleaseData() { _release.ask(); }
    bool checkCheckMonstersQuestReleaseData();

    bool checkNewReleaseData(unsigned tribe) const { return _newReleases.contains(tribe); }
    // True when a monster of this type has a new quest.
    bool checkNewReleaseMonsterType(int type) const;
    // The new quests that haven't been announced to the player yet.
    const std::set<unsigned>& releaseNotifications() const { return _untold; }
    // Returns the unannounced quests and clears them; the caller announces them.
    std::set<unsigned> takeReleaseNotifications() { return std::exchange(_untold, {}); }
    // Removes the new mark from quests that the player has looked at.
    void deleteNewReleaseData(const std::vector<unsigned>& tribes);

    // A difficulty has just been cleared in full, and the player will be told.
    struct Cleared
    {
        unsigned tribe = 0;  // 0: there is nothing to tell
        int difficulty = 0;
    };
    Cleared lastClear;

private:
    void read(const Reply& reply) override;
    void makeNewUserMonstersQuestData(unsigned tribe);
    void readRelease(const Reply& reply);

    std::map<unsigned, UserMonstersQuestData> _progress;
    std::map<unsigned, Stages> _stages;
    std::set<unsigned> _newReleases;
    std::set<unsigned> _untold;
    Exchange _release{"/user_monsters_quest/release_check.php",
                      "httpConnectMonstersQuestReleaseCheck"};
};
