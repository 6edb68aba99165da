#include "Classes/Story/StoryScreens.h"

#include "Classes/Story/BaseEvent.h"
#include "Classes/Story/Opening.h"
#include "GameLibs/GameData/Places.h"

ScreenTable Opening::screens()
{
    return {{place::kOpening, createScreen<BaseEvent>}};
}

ScreenTable storyScreens()
{
    ScreenTable screens;
    for (const story::Script& script : story::allScripts()) {
        screens.push_back({script.place, createScreen<BaseEvent>});
    }
    return screens;
}
