#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "Classes/Market/Shops/ShopRules.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/SubScene.h"
#include "engine/Sprite.h"

class RowList;

// The base of the special shop and the soul shop: a list of offers with a refresh button,
// and the way from a row through its confirmation and the server to the finish popup. Sold-out
// offers are not listed.
class OfferShop : public SubScene
{
protected:
    struct Currency
    {
        int (*funds)(const _UserBaseData& me);
        const char* picture;
        // Keys of general texts: the currency's name, and the captions of the funds before and
        // after a purchase.
        const char* nameKey;
        const char* haveKey;
        const char* restKey;
    };
    static const Currency kGold, kStones, kSouls;

    struct Offer
    {
        std::string name;
        std::string text;
        const Currency* currency;
        OfferTerms terms;
        bool onSale = false;
        unsigned itemId = 0;  // whose count the finish popup shows; 0: none

        // Returns the goods' picture, or null. The finish popup asks for a `framed` one.
        std::function<engine::Ref<engine::Sprite>(bool framed)> picture;
        Request request;
        // Counts the accepted purchase and begins to reload the table that holds the goods. Returns
        // that table, or null for goods in the player's record.
        std::function<ServerTable*(const Reply&)> book;
    };

    struct Wording
    {
        PopUpButton takeButton;
        const char* finishKey;  // a popup text with "%item%"
    };

    explicit OfferShop(Wording wording) : _wording(wording) {}

    // Builds the screen with an empty list. The refresh button empties the list and calls
    // `refresh`.
    void open(const std::string& headline, std::function<void()> refresh);
    // Shows the offers that createSellList() returns now.
    void updateTable();
    // Opens the shared popup with a title above it and the question; returns its frame.
    static engine::Node& openCheckPopup(const std::string& title, const std::string& question);
    std::string fundsText(const Currency& currency) const;

private:
    // All offers, the top row first.
    virtual std::vector<Offer> createSellList() = 0;
    // Reloads the shop's master tables and counts behind the connecting popup, and calls
    // updateTable(). Called after the server has refused an offer that has ended.
    virtual void updateMaster() = 0;
    // Fills the confirmation, which begins with openCheckPopup().
    virtual void viewPurchaseCheckPopup(const Offer& offer) = 0;
    virtual void onFinishClosed() {}

    void addRefreshButton(std::function<void()> refresh);
    Obstacle obstacleTo(const Offer& offer) const;
    engine::Ref<engine::Node> createRow(const Offer& offer) const;
    void chooseOffer(const Offer& offer);
    void connectPurchase();
    void readPurchase(const Reply& reply);
    void viewFinishPurchasePopup();

    const Wording _wording;
    std::vector<Offer> _offers;
    RowList* _list = nullptr;

    // The purchase under way.
    std::optional<Offer> _chosen;
    int _itemsBefore = 0;                // the count of _chosen.itemId
    ServerTable* _goodsTable = nullptr;  // as Offer::book() returned it
};
