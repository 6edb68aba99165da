#include "Classes/Land/Land.h"
#include "Classes/Land/MonsterList.h"

ScreenTable Land::screens()
{
    return {
        // One row for each screen.
        {place::kMonsterList, createScreen<MonsterList>},
    };
}
