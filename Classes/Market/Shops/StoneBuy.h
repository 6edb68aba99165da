#pragma once

#include <array>
#include <map>
#include <vector>

#include "Classes/Market/CampaignPage.h"
#include "Classes/Market/MarketVisit.h"
#include "GameLibs/SubScene.h"

class ExLabel;
class RowList;

// Sells six heaps of stones through the phone's store or, when the menu asks for them, the packs.
// The root layer runs the purchase and credits it (Purchase.h), and shows the stones' bonus.
class StoneBuy : public SubScene
{
public:
    explicit StoneBuy(MarketVisit& visit);

    void init() override;
    void proc() override;

private:
    // --- Stones, by their product number

    // What the bonus marks in the list depend on.
    struct BonusTerms
    {
        std::array<int, 6> purchases{};  // of each heap
        bool isBonusOn = false;
        bool isForBeginner = false;  // the beginner's bonus of the smallest heap
        bool operator==(const BonusTerms&) const = default;
    };

    void addStoneList();
    BonusTerms presentTerms() const;
    long beginnerSeconds() const;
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
    void buyAppPackSelect(std::size_t index);
    bool isStillOnSale(int id);
    void connectAppPackBoughtCheck(int id);
    void createWebView(int id);
    void buyAppPackProcStart(int id);
    void receivePack(const AppPackData& pack);
    void createAppPackBuyEndPopup(const AppPackData& pack);

    const bool _sellsPacks;
    const std::map<int, AppPackData> _packs;  // a copy: choosing a pack reloads the table
    AppPackTimes _boughtPacks;                // as of the last frame
    RowList* _list = nullptr;

    BonusTerms _terms;  // when the list was last built

    std::vector<int> _listedPacks;
    std::vector<CampaignBanner> _banners;
    std::vector<Countdown> _countdowns;
};
