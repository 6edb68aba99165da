#include "GameLibs/LoadingSceneTemplate.h"

#include <algorithm>

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/DownloadView.h"
#include "GameLibs/UserData/UserData.h"

namespace {

constexpr int kWhole = 100;  // percent

}  // namespace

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
    if (!_tables.world) return load();
    downloadBehindPopup(*this, {this, [this] { load(); }});
}

void LoadingSceneTemplate::load()
{
    MasterData& master = MasterData::getInstance();
    UserData& user = UserData::getInstance();
    GameData& game = GameData::getInstance();
    if (_tables.world) master.create();
    master.masterSelectLoadBroadcast(_tables.broadcast);
    if (!_tables.queued.empty()) master.masterSelectLoadStart(_tables.queued, true);
    if (!_tables.player.empty()) user.selectDataLoad(_tables.player);
    Connecting& wait = connecting(this);
    wait.until([&master, &user] {
        const bool hasBroadcast = master.checkMasterSelectLoadBroadcast();
        const bool hasQueued = master.isEndMasterSelectLoad();
        return user.checkSelectDataLoad() && hasBroadcast && hasQueued;
    });
    if (_tables.world) {
        wait.then([&game] { game.httpConnect(); }).until([&game] {
            return game.checkRequestData(kWhole) == kWhole;
        });
    }
    wait.then([&game] { game.loadingFinished = true; });
}
