// Loads the tables that the game has from its server, with nonsense in place of some values, and
// fights a run with what comes of them.
#include "Classes/Battle/RunLineup.h"
#include "Classes/MasterData/MasterData.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/Rules/AdventureRules.h"
#include "GameLibs/UserData/Rules/AreaRules.h"
#include "GameLibs/UserData/Rules/HaveItems.h"
#include "GameLibs/UserData/Rules/PartyRules.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/UserData/Rules/RunRules.h"
#include "GameLibs/UserData/UserData.h"
#include "tests/fuzz/LoadedGame.h"

namespace {

// What lists and popups compute.
void look(UserData& user)
{
    const std::time_t now = GameData::getInstance().getSystemTime();
    StatusUtil::makeHaveItem(user);
    for (const bool subRow : {false, true}) {
        partyFigures(user, subRow, true);
    }
    const UserAdventureData& progress = user.adventure.adventureData;
    for (const unsigned continent : openContinents(progress, user.master)) {
        openAreas(progress, user.master, continent);
    }
    for (const auto& [id, area] : user.master.areas.records()) {
        canEnterArea(user, area, now);
        checkMemberRestrict(user, area, true);
    }
    user.unionLimit();
    checkActpt(user.me, now);
}

void settle(UserData& user)
{
    constexpr int kRecoverySeconds = 180;
    const UserAdventureData& run = user.adventure.adventureData;
    addGold(user.me, amountOf(treasure::kGold, user.adventure.getTreasureData(0)));
    addExp(user.me, run.partyExp, user.master.experience, user.levels);
    actionPointsAfterRun(run.entrySnapshot, user.me, GameData::getInstance().getSystemTime(),
                         kRecoverySeconds);
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size)
{
    [[maybe_unused]] static const bool begun = (beginFuzzing(), true);
    Changes changes(bytes, size);
    if (!loadGame(changes)) return 0;
    UserData& user = UserData::getInstance();
    look(user);
    chooseRun(user, changes);
    battle::Fight fight(createLineup(user, GameData::getInstance()), draw);
    fightOn(fight);
    settle(user);
    return 0;
}
