#pragma once

#include "Classes/Adventure/AdventureVisit.h"
#include "GameLibs/Scene.h"

// The way from the continents into a dungeon. It also hosts the battle and the story.
class Adventure : public Scene
{
public:
    static ScreenTable screens();
    Adventure() : Scene(screens()) {}
    ~Adventure() override;

    // A due log-in stamp or a completed panel mission comes before the lists.
    void changeSubScene(Place next) override;

    AdventureVisit visit;
};
