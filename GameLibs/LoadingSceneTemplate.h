#pragma once

#include "GameLibs/GameData/LoadQueue.h"
#include "GameLibs/Scene.h"

// Loads, behind the connecting popup, the tables without which an area can't open. Then the root
// layer opens the area.
class LoadingSceneTemplate : public Scene
{
public:
    LoadingSceneTemplate(LoadQueue::Tables masterTables, LoadQueue::Tables playersTables);

    void create(Place first) override;

private:
    const LoadQueue::Tables _masterTables;
    const LoadQueue::Tables _playersTables;
};
