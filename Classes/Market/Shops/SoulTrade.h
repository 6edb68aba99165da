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
    void leave() override;

private:
    std::vector<Offer> listOffers() override;
    void refresh() override;
    void refreshAfterEnd() override;
    void viewPurchaseCheckPopup(const Offer& offer) override;
    void finishClosed() override;

    void selectUserSoulShop(Connecting& wait);
    Offer describe(const SoulTradeData& trade);
    void showSouls(const char* picture, engine::Vec colon);

    engine::Weak<engine::Sprite> _plate;
};
