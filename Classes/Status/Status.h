#pragma once

#include "Classes/Status/StatusVisit.h"
#include "GameLibs/Scene.h"

// The player's status, and the dealings with other players. This area has no stage.
class Status : public Scene
{
public:
    static ScreenTable screens();

    Status() : Scene(screens()) {}
    void leave() override;

    StatusVisit visit;
};
