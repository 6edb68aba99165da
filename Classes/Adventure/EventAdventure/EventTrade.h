#pragma once

#include <vector>

#include "GameLibs/Common/Summon/NewMonsters.h"
#include "GameLibs/SubScene.h"

class EventPointPlate;
class RowList;

// The exchange of a ranking event: items, weapons and monsters for the event's points.
class EventTrade : public SubScene
{
public:
    void init() override;

private:
    using Offer = EventAdventureTradeData;

    void loadOffers();
    void reCreateTableView();
    int heldPoints() const;
    bool canTrade(const Offer& offer) const;
    engine::Ref<engine::Node> createRow(const Offer& offer) const;

    void viewTradeCheckPopup(const Offer& offer);
    void connectTrade(const Offer& offer);
    void readTrade(const Offer& offer, const Reply& reply);
    void viewEventEndPopUp();
    void viewEventTradeDateErrorPopup();

    unsigned _rankingId = 0;
    NewMonsters _newMonsters;
    std::vector<Offer> _offers;
    RowList* _list = nullptr;
    engine::Weak<EventPointPlate> _plate;
    ServerTable* _rewardTable = nullptr;  // holds the last trade's reward; null: no reload needed
};
