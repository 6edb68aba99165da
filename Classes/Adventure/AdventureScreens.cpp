#include "Classes/Adventure/Adventure.h"
#include "Classes/Battle/BattleScreens.h"
#include "Classes/Story/StoryScreens.h"

ScreenTable Adventure::screens()
{
    ScreenTable screens = {
        // One row for each screen.
    };
    for (const ScreenTable& hosted : {battleScreens(), storyScreens()}) {
        screens.insert(screens.end(), hosted.begin(), hosted.end());
    }
    return screens;
}
