#include "Classes/Battle/BattleScreens.h"

ScreenTable battleScreens()
{
    return {
        // One row for each screen.
    };
}
