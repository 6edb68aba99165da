#include "Classes/Market/Market.h"
#include "Classes/Market/Summon/SummonMonster.h"
#include "Classes/Market/Summon/SummonMonsterAnimation.h"
#include "Classes/Market/Summon/SummonMonsterCatalog.h"
#include "Classes/Market/Summon/SummonMonsterLoading.h"

ScreenTable Market::screens()
{
    return {
        {place::kSummonMonster, createScreen<SummonMonster, Market>},
        {place::kSummonMonsterLoading, createScreen<SummonMonsterLoading, Market>},
        {place::kSummonMonsterCatalog, createScreen<SummonMonsterCatalog, Market>},
        {place::kSummonMonsterAnimation, createScreen<SummonMonsterAnimation, Market>},
    };
}
