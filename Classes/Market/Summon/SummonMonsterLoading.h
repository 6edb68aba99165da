#pragma once

#include "Classes/Market/MarketVisit.h"
#include "Classes/Market/Summon/GachaBannerCache.h"
#include "GameLibs/SubScene.h"

// The summon's first screen. It fetches the settings that the others read, and then opens the
// catalogue or the list. A player whose monster box is overfull gets no further.
class SummonMonsterLoading : public SubScene
{
public:
    explicit SummonMonsterLoading(MarketVisit& visit) : _summon(visit.summon) {}

    void init() override;
    void proc() override;

private:
    void funcFirst();
    void funcLoading();
    bool checkSettings();
    bool checkConnectGachaUI();
    bool checkBanners();

    SummonMonsterCommon& _summon;
    bool _hasBegun = false;
    Exchange _uiSettings{"/gacha/ui_setting.php", "_GachaUI_", Content::such(GachaUIData::isWhole)};
    GachaBannerCache _banners;
};
