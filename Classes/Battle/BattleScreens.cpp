#include "Classes/Battle/BattleScreens.h"

#include "Classes/Battle/BattleScene.h"
#include "Classes/Battle/Results/BattleResultBonus.h"
#include "Classes/Battle/Results/BattleResultMonster.h"
#include "Classes/Battle/Results/BattleResultTreasure.h"
#include "GameLibs/GameData/Places.h"

ScreenTable battleScreens()
{
    return {
        {place::kBattle, createScreen<BattleScene>},
        {place::kBattleResultMonster, createScreen<BattleResultMonster>},
        {place::kBattleResultTreasure, createScreen<BattleResultTreasure>},
        {place::kBattleResultBonus, createScreen<BattleResultBonus>},
    };
}
