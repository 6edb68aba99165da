#include "Classes/Land/HaveItemScreens.h"
#include "Classes/Status/Status.h"

ScreenTable Status::screens()
{
    ScreenTable screens = {
        // One row for each screen.
    };
    const ScreenTable borrowed = haveItemScreens();
    screens.insert(screens.end(), borrowed.begin(), borrowed.end());
    return screens;
}
