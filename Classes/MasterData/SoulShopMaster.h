#pragma once

#include <vector>

#include "Classes/MasterData/SoulTradeData.h"
#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/GameData/ServerTable.h"

// The trades of the soul shop.
class SoulShopMaster : public ServerTable
{
public:
    void select(bool ignoresCommonProcessing = false) override;
    bool checkSelect() override;

    // The trades in the server's order.
    const std::vector<SoulTradeData>& trades() const { return _trades; }

private:
    Exchange _exchange{"/soul_shop/soul_shop_list.php", "SoulShopMaster", Content::fields(1)};
    std::vector<SoulTradeData> _trades;
};
