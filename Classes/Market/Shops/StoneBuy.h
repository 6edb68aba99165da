#pragma once

#include <vector>

#include "Classes/Market/CampaignPage.h"
#include "Classes/Market/MarketVisit.h"
#include "GameLibs/SubScene.h"

class ExLabel;
class RowList;

// What the phone's store sells: six heaps of stones or, when the menu asks for them, the packs.
// The root layer runs the purchase and credits it (Purchase.h), and shows the stones' bonus.
class StoneBuy : public SubScene
{
public:
    explicit StoneBuy(MarketVisit& visit);

    void init() override;
    void proc() override;

private:
    // --- Stones, by their product number
    void addStoneList();
    engine::Ref<engine::Node> cellAtIndexStoneBuy(int product) const;
    void buyProcStart(int product);

    // --- Packs, by their id
    struct Countdown
    {
        engine::Weak<ExLabel> label;
        std::time_t end;
    };

    void addPackList();
    engine::Ref<engine::Node> cellAtIndexAppPack(std::size_t index);
    void createAppPackBuyLimitTime();
    void choosePackRow(std::size_t index);
    void buyAppPackSelect(int id);
    void createWebView(int id);
    void buyAppPackProcStart(int id);
    void receivePack(const AppPackData& pack);
    void createAppPackBuyEndPopup(const AppPackData& pack);

    const bool _sellsPacks;
    const std::map<int, AppPackData> _packs;  // as listed; the server's may change meanwhile
    RowList* _list = nullptr;

    std::array<int, 6> _purchases{};  // of each heap, as the marks were drawn for

    std::vector<int> _listedPacks;
    std::vector<CampaignBanner> _banners;
    std::vector<Countdown> _countdowns;
    int _packInStore = 0;  // while the store sells it
};
