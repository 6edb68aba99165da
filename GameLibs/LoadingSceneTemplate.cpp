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
    GameData& game = GameData::getInstance();
    if (_tables.settings) game.settings.init();
    connecting(this)
        .until([&master, &user, &game] {
            const bool hasBroadcast = master.checkMasterSelectLoadBroadcast();
            const bool hasQueued = master.isEndMasterSelectLoad();
            const bool hasSettings = game.settings.checkAllSettingRequestData(game.getSystemTime());
            return user.checkSelectDataLoad() && hasBroadcast && hasQueued && hasSettings;
        })
        .then([&game] { game.loadingFinished = true; });
}
