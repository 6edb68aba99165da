#pragma once

#include <ctime>
#include <vector>

#include "Classes/MasterData/MasterTable.h"
#include "Classes/MasterData/ShopSellData.h"

// The offers of the special-item shop, with their periods. Loading it also fetches the server's
// time.
class ShopMaster : public MasterTable<ShopAllData>
{
public:
    ShopMaster();

    void select(bool ignoresCommonProcessing = false) override;
    bool checkSelect() override;

    // The offers at `now`, the highest group first; the shop's list turns them round.
    std::vector<ShopSellData> createSellList(std::time_t now) const;

private:
    ShopAllData read(const Row& row) const override;
};
