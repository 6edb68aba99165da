#pragma once

#include "Classes/Market/Shops/OfferShop.h"

class Connecting;

// The soul shop: gold, stones, weapons, titles, monsters, avatars and items, for souls. Its list is
// loaded once and kept until the player refreshes it.
class SoulTrade : public OfferShop
{
public:
    SoulTrade();

    void init() override;

private:
    std::vector<Offer> createSellList() override;
    void updateMaster() override;
    void viewPurchaseCheckPopup(const Offer& offer) override;
    void onFinishClosed() override;

    void updateSoulTradeList();
    void selectUserSoulShop(Connecting& wait);
    Offer offerOf(const SoulTradeData& trade);
    engine::Sprite& replacePlate(const char* picture);

    engine::Weak<engine::Sprite> _plate;  // with the player's souls, on the stage
};
