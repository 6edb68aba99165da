#pragma once

#include <optional>
#include <vector>

#include "Classes/Market/Summon/SummonMonsterCommon.h"
#include "Classes/MasterData/ShopSellData.h"

// The state that the market's screens share. It lasts until the player leaves the market.
struct MarketVisit
{
    SummonMonsterCommon summon;
    // The menu asks StoneBuy for the packs instead of the stones; StoneBuy clears it.
    bool wantsPacks = false;
    // The special shop's offers, the top row last; nothing until this visit has loaded them.
    std::optional<std::vector<ShopSellData>> specialOffers;
};
