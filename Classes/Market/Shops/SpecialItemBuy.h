#pragma once

#include "Classes/Market/MarketVisit.h"
#include "Classes/Market/Shops/OfferShop.h"

// The special shop: items, sets of items and gold, for gold or stones. Its list is loaded once for
// each visit to the market.
class SpecialItemBuy : public OfferShop
{
public:
    explicit SpecialItemBuy(MarketVisit& visit);

    void init() override;

private:
    std::vector<Offer> createSellList() override;
    void updateMaster() override;
    void viewPurchaseCheckPopup(const Offer& offer) override;

    void selectUserShop();
    Offer offerOf(const ShopSellData& sell);

    MarketVisit& _visit;
};
