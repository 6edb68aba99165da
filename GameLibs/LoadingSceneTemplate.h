#pragma once

#include <vector>

#include "GameLibs/GameData/LoadQueue.h"
#include "GameLibs/Scene.h"

class MasterRows;

// The tables without which an area can't open.
struct NeededTables
{
    std::vector<MasterRows*> broadcast = {};  // master tables loaded with one request
    LoadQueue::Tables queued = {};            // master tables loaded one after the other
    LoadQueue::Tables player = {};            // the player's tables
    bool world = false;                       // and all that a launch loads for everybody

    bool areLoaded() const;
};

// Loads, behind the shared popup, the tables that an area needs. Then the root layer opens the
// area.
class LoadingSceneTemplate : public Scene
{
public:
    explicit LoadingSceneTemplate(NeededTables tables);

    void create(Place first) override;

private:
    void load();

    const NeededTables _tables;
};
