#include "GameLibs/LoadingSceneTemplate.h"

#include <algorithm>

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/UserData/UserData.h"

bool NeededTables::areLoaded() const
{
    return std::ranges::all_of(broadcast, &ServerTable::isLoaded) &&
           std::ranges::all_of(queued, &ServerTable::isLoaded) &&
           std::ranges::all_of(player, &ServerTable::isLoaded);
}

LoadingSceneTemplate::LoadingSceneTemplate(NeededTables tables)
    : Scene({}), _tables(std::move(tables))
{
}

void LoadingSceneTemplate::create(Place)
{
    MasterData& master = MasterData::getInstance();
    UserData& user = UserData::getInstance();
    master.masterSelectLoadBroadcast(_tables.broadcast);
    if (!_tables.queued.empty()) master.masterSelectLoadStart(_tables.queued, true);
    if (!_tables.player.empty()) user.selectDataLoad(_tables.player);
    connecting(this)
        .until([&master, &user] {
            const bool hasBroadcast = master.checkMasterSelectLoadBroadcast();
            const bool hasQueued = master.isEndMasterSelectLoad();
            return user.checkSelectDataLoad() && hasBroadcast && hasQueued;
        })
        .then([] { GameData::getInstance().loadingFinished = true; });
}
