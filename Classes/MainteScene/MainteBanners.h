#pragma once

#include <vector>

#include "GameLibs/Widgets/PageDots.h"
#include "engine/Call.h"
#include "engine/Sprite.h"

// The row of banners at the bottom of the maintenance screen. The middle banner gives way to
// the next every few seconds; the player drags the row aside, or taps it.
class MainteBanners : public engine::Layer
{
public:
    // `tapped` gets the index of the middle banner. There must be at least one picture.
    MainteBanners(const std::vector<engine::Ref<engine::Sprite>>& pictures,
                  engine::Call<std::size_t> tapped);

    bool touchBegan(const engine::Touch& touch) override;
    void touchEnded(const engine::Touch& touch) override;
    void touchCancelled(const engine::Touch&) override { bannerChangeSchedule(); }

private:
    engine::Node* initBannerArrow(bool left);
    void initBannerMarker();
    engine::Vec placeOf(std::size_t banner) const;
    void bannerChange(std::size_t index);
    void bannerChangeSchedule();
    void showNext();
    void highlightCurrent();

    const engine::Call<std::size_t> _tapped;
    std::vector<engine::Sprite*> _banners;
    PageDots* _markers;
    engine::Node* _leftArrow;
    engine::Node* _rightArrow;
    std::size_t _index = 0;  // of the middle banner
};
