#pragma once

#include <optional>
#include <vector>

#include "Classes/Market/MarketStage.h"
#include "Classes/Market/Summon/SummonMonsterCommon.h"
#include "Classes/MasterData/ShopSellData.h"

// What the market's screens tell each other. It lasts until the player leaves the market.
struct MarketVisit
{
    SummonMonsterCommon summon;
    // The menu asks StoneBuy for the packs instead of the stones; StoneBuy clears it.
    bool wantsPacks = false;
    // The special shop's list, once this visit has loaded it and its purchase counts.
    std::optional<std::vector<ShopSellData>> specialOffers;
};
