#include "GameLibs/UserData/UserShop.h"

void UserShop::selectUserShopBuyNum(const std::vector<ShopSellData>& offers)
{
    _offers.clear();
    for (const ShopSellData& offer : offers) {
        if (offer.limit == 0) continue;
        _offers += "," + std::to_string(offer.shopId) + (offer.onSale ? ":1" : ":0");
    }
    if (!_offers.empty()) select();
}

void UserShop::read(const Reply& reply)
{
    _buyCounts.clear();
    for (const Row& offer : reply.rows(1, "@", ":")) {
        if (offer.id(0) != 0) _buyCounts[offer.id(0)] = offer.number(1);
    }
}
