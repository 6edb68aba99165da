/*
 * Starts a load of resources and master data when a reply names a monster that the master table
 * lacks, and tells by polling when both have come.
 */
#include "GameLibs/Common/Summon/NewMonsters.h"

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Core/DownloadResources.h"
#include "GameLibs/GameData/GameData.h"

void NewMonsters::want(unsigned monsterId)
{
    MasterData& master = MasterData::getInstance();
    // While pictures are awaited, further unknown monsters start no second load.
    if (_awaitsPictures || monsterId == 0 || master.monsters.records().contains(monsterId)) return;
    _awaitsPictures = true;
    DownloadResources::getInstance().loadAfresh();
    master.startUnionSceneLoad();
    GameData::getInstance().refreshFlags = GameData::kRefreshAll;  // the land needs its evolutions
}

bool NewMonsters::check()
{
    if (_awaitsPictures && DownloadResources::getInstance().checkComplete())
        _awaitsPictures = false;
    return !_awaitsPictures && MasterData::getInstance().checkMasterSelectLoadBroadcast();
}
