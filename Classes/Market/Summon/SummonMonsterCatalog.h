#pragma once

#include <vector>

#include "Classes/Market/Summon/SummonEntry.h"
#include "GameLibs/Widgets/PageDots.h"

class FlickSlide;
class SummonPoster;
namespace engine {
class Menu;
class MenuItem;
}  // namespace engine

// The catalogue of summons: a carousel of banners on the stage, and below it the shown summon's
// poster and button.
class SummonMonsterCatalog : public SummonEntry
{
public:
    explicit SummonMonsterCatalog(MarketVisit& visit) : SummonEntry(visit, Elevens::Everywhere) {}

    void init() override;

private:
    std::vector<BannerData> presentPages() const;
    int startPage() const;
    void addCarousel(int page);
    void addDots();
    void addPoster();
    void addTradeButton();
    void onFlickChanged(int page);
    void createSummonButton();
    void pushContentsCheck();

    // Like isUndisturbed(), but also false while the carousel moves.
    bool takesPress() const;
    const BannerData& shownPage() const;

    std::vector<BannerData> _pages;
    FlickSlide* _carousel = nullptr;  // null without pages, as is _poster
    SummonPoster* _poster = nullptr;
    PageDots* _dots = nullptr;
    engine::Menu* _menu = nullptr;
    engine::MenuItem* _summonButton = nullptr;
};
