#pragma once

#include <functional>
#include <vector>

#include "Classes/Market/CampaignPage.h"
#include "Classes/Market/Summon/SummonEntry.h"

// The list of summons: stones, gold and each collaboration, then the point trade and the summon's
// campaign banners.
class SummonMonster : public SummonEntry
{
public:
    explicit SummonMonster(MarketVisit& visit) : SummonEntry(visit, Elevens::FirstStoneOffer) {}

    void init() override;
    void leave() override;

private:
    struct ListRow
    {
        std::function<engine::Ref<engine::Node>()> create;
        std::function<void()> push;
    };

    void tableCellTouched(std::size_t index);
    void addSummonButton(const LotGachaData& gacha);
    void addTradeButton();
    void addBanner(const CampaignBanner& campaign);
    void pushBanner(const CampaignBanner& campaign);

    std::vector<ListRow> _rows;
};
