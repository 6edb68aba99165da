#pragma once

#include "Classes/Market/Summon/SummonMonsterCommon.h"
#include "GameLibs/Stage/ViewAnime.h"

inline constexpr Background kMarketBackground{103};

// What the market's screens tell each other. It lasts until the player leaves the market.
struct MarketVisit
{
    SummonMonsterCommon summon;
};
