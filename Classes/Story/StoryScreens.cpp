#include "Classes/Story/StoryScreens.h"

#include "Classes/Story/OpeningScene.h"

ScreenTable OpeningScene::screens()
{
    return {
        // One row for each screen.
    };
}

ScreenTable storyScreens()
{
    return {
        // One row for each screen.
    };
}
