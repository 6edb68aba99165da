#include "GameLibs/UserData/Rules/RunRules.h"

#include <gtest/gtest.h>

#include "GameLibs/UserData/Records/UserAdventureData.h"
#include "GameLibs/UserData/Records/UserBaseData.h"

// The run has cost 10 of at most 50 points; a new level raises the maximum to 52 and refills.
TEST(RunRulesTest, ActionPointsAfterARun)
{
    const struct
    {
        const char* name;
        int before;
        int seconds;
        bool newLevel;
        int recoverySeconds;
        int after;
    } cases[] = {
        {"whole points come back", 30, 539, false, 180, 22},
        {"up to the maximum", 30, 99999, false, 180, 50},
        {"also from the maximum", 50, 99999, false, 180, 50},
        {"and from a little more", 55, 99999, false, 180, 50},
        {"above the maximum nothing comes back", 70, 900, false, 180, 60},
        {"a new level refills", 30, 200, true, 180, 52},
        {"but takes nothing from an excess", 70, 900, true, 180, 60},
        {"no recovery time", 30, 900, false, 0, 20},
        {"a clock that went back", 30, -900, false, 180, 20},
    };
    for (const auto& c : cases) {
        const EntrySnapshot entry{.level = 5,
                                  .actionPoints = c.before,
                                  .actionPointMax = 50,
                                  .cost = 10,
                                  .recoveredAt = 1000};
        _UserBaseData me;
        me.level = c.newLevel ? 6 : 5;
        me.actionPointMax = c.newLevel ? 52 : 50;
        me.actionPoints = std::max(c.before - 10, c.newLevel ? 52 : 0);
        EXPECT_EQ(actionPointsAfterRun(entry, me, 1000 + c.seconds, c.recoverySeconds), c.after)
            << c.name;
    }
}
