#include "GameLibs/LoadingSceneTemplate.h"

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/UserData/UserData.h"

LoadingSceneTemplate::LoadingSceneTemplate(LoadQueue::Tables masterTables,
                                           LoadQueue::Tables playersTables)
    : Scene({}), _masterTables(std::move(masterTables)), _playersTables(std::move(playersTables))
{
}

void LoadingSceneTemplate::create(Place)
{
    MasterData& master = MasterData::getInstance();
    UserData& user = UserData::getInstance();
    if (!_masterTables.empty()) master.masterSelectLoadStart(_masterTables, true);
    if (!_playersTables.empty()) user.selectDataLoad(_playersTables);
    connecting(this)
        .until([&master, &user] {
            const bool hasMaster = master.isEndMasterSelectLoad();
            return user.checkSelectDataLoad() && hasMaster;
        })
        .then([] { GameData::getInstance().loadingFinished = true; });
}
