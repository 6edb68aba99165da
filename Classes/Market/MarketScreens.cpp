#include "Classes/Market/Market.h"
#include "Classes/Market/MarketMenu.h"
#include "Classes/Market/Shops/GachaPointTrade.h"
#include "Classes/Market/Shops/SoulTrade.h"
#include "Classes/Market/Shops/SpecialItemBuy.h"
#include "Classes/Market/Shops/StoneBuy.h"
#include "Classes/Market/Summon/SummonMonster.h"
#include "Classes/Market/Summon/SummonMonsterAnimation.h"
#include "Classes/Market/Summon/SummonMonsterCatalog.h"
#include "Classes/Market/Summon/SummonMonsterLoading.h"
#include "GameLibs/GameData/Places.h"

ScreenTable Market::screens()
{
    return {
        {place::kMarketMenu, createScreen<MarketMenu, Market>},
        {place::kSummonMonster, createScreen<SummonMonster, Market>},
        {place::kStoneBuy, createScreen<StoneBuy, Market>},
        {place::kGachaPointTrade, createScreen<GachaPointTrade, Market>},
        {place::kSpecialItemBuy, createScreen<SpecialItemBuy, Market>},
        {place::kSummonMonsterLoading, createScreen<SummonMonsterLoading, Market>},
        {place::kSummonMonsterCatalog, createScreen<SummonMonsterCatalog, Market>},
        {place::kSummonMonsterAnimation, createScreen<SummonMonsterAnimation, Market>},
        {place::kSoulTrade, createScreen<SoulTrade>},
    };
}
