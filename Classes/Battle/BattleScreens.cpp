#include "Classes/Battle/BattleScreens.h"

#include "Classes/Battle/BattleScene.h"

ScreenTable battleScreens()
{
    return {
        // One row for each screen.
        {place::kBattle, createScreen<BattleScene>},
    };
}
