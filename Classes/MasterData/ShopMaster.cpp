#include "Classes/MasterData/ShopMaster.h"

#include <algorithm>
#include <functional>

#include "GameLibs/GameData/GameData.h"

ShopMaster::ShopMaster() : MasterTable("ShopMasterSelect", 17)
{
}

void ShopMaster::select(bool)
{
    MasterTable::select();  // the shop's request never skips the common processing
    GameData::getInstance().getServerTime();
}

bool ShopMaster::checkSelect()
{
    const bool hasTime = GameData::getInstance().checkServerTimeRequestData();
    return MasterTable::checkSelect() && hasTime;
}

ShopAllData ShopMaster::read(const Row& row) const
{
    const ShopSellData usual{
        .shopId = row.id(0),
        .itemId = row.number(1),
        .goods = readGoods(row, 2),
        .sets = row.number(3),
        .name = std::string(row.text(4)),
        .text = row.lines(5),
        .currency = row.number(6),
        .price = row.number(7),
        .limit = row.number(16),
        .group = row.number(19),
    };
    ShopSellData sale = usual;
    sale.goods = readGoods(row, 10);
    sale.sets = row.number(11);
    sale.currency = row.number(12);
    sale.price = row.number(13);
    sale.limit = row.number(17);
    sale.onSale = true;
    return {usual, readWindow(row, 8), sale, readWindow(row, 14)};
}

std::vector<ShopSellData> ShopMaster::createSellList(std::time_t now) const
{
    std::vector<ShopSellData> offers;
    for (const auto& [id, offer] : records()) {
        if (!offer.window.holdsToEnd(now)) continue;
        offers.push_back(offer.saleWindow.holdsToEnd(now) ? offer.sale : offer.usual);
    }
    std::ranges::stable_sort(offers, std::greater(), &ShopSellData::group);
    return offers;
}
