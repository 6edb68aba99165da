#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/Market/Shops/ShopRules.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/SubScene.h"
#include "engine/Sprite.h"

class RowList;

// What the special shop and the soul shop have in common: a list of offers with a refresh button,
// and the way from a row through its confirmation and the server to the finish popup. Sold-out
// offers are not listed.
class OfferShop : public SubScene
{
protected:
    struct Currency
    {
        int (*funds)(const _UserBaseData& me);
        const char* picture;
        // Keys of general texts.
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
        unsigned itemId = 0;  // the finish popup shows how many of it the player has; 0: none

        // The goods' picture, or null; `framed` for the finish popup.
        std::function<engine::Ref<engine::Sprite>(bool framed)> picture;
        Request request;
        // Counts the accepted purchase. Returns the table that holds the goods, and has begun to
        // reload it; null when they are in the player's record.
        std::function<ServerTable*(const Reply&)> book;
    };

    struct Wording
    {
        PopUpButton takeButton;
        const char* finishKey;  // a popup text with "%item%"
    };

    explicit OfferShop(Wording wording) : _wording(wording) {}

    // Builds the screen with an empty list.
    void open(const std::string& headline);
    // Shows what listOffers() returns now.
    void updateTable();
    // Opens the shared popup with a title above it and the question; returns its frame.
    static engine::Node& openCheckPopup(const std::string& title, const std::string& question);
    std::string fundsText(const Currency& currency) const;

private:
    // All offers, the top row first.
    virtual std::vector<Offer> listOffers() = 0;
    // Loads the list anew behind the connecting popup, and calls updateTable(): for the refresh
    // button, and after the server has refused an offer that has ended.
    virtual void refresh() = 0;
    virtual void refreshAfterEnd() { refresh(); }
    // Fills the confirmation, which begins with openCheckPopup().
    virtual void viewPurchaseCheckPopup(const Offer& offer) = 0;
    virtual void finishClosed() {}

    void addRefreshButton();
    Obstacle obstacleTo(const Offer& offer) const;
    engine::Ref<engine::Node> createRow(const Offer& offer) const;
    void choose(const Offer& offer);
    void connectPurchase();
    void readReply(const Reply& reply);
    void viewCancelPurchasePopup();
    void viewFinishPurchasePopup();

    const Wording _wording;
    std::vector<Offer> _offers;
    RowList* _list = nullptr;

    // The purchase under way.
    Offer _chosen{};
    int _itemsBefore = 0;
    ServerTable* _goodsTable = nullptr;
};
