#pragma once

#include <array>
#include <vector>

#include "GameLibs/GameData/Campaign.h"
#include "engine/Call.h"
#include "engine/Sprite.h"

// The running campaigns' banners, as a ring above the footer: one in the middle, its neighbours
// small and dark at both edges. The ring turns by itself or with a flick, and a tap opens the
// middle banner.
class CampaignBanners : public engine::Node
{
public:
    // `open` gets the id of the tapped campaign. Campaigns whose picture is missing are left out.
    CampaignBanners(const std::vector<CampaignData>& campaigns, engine::Call<int> open);

    // The banners' upper edge, in points from the lower edge of the window.
    float top() const;

    bool touchBegan(const engine::Touch& touch) override;
    void touchEnded(const engine::Touch& touch) override;
    void touchCancelled(const engine::Touch&) override { letGo(); }

private:
    struct Banner
    {
        int campaign;
        engine::Ref<engine::Texture> picture;
    };

    // A place is 0 in the middle, -1 and 1 at the edges, and -2 and 2 out of sight.
    engine::Vec positionOf(int place) const;
    engine::Sprite* addBanner(int index, int place);
    void addArrow(int side);  // -1: left, 1: right
    void updateBanner();
    void changeViewBanner(int direction, float seconds);
    void letGo();

    std::vector<Banner> _banners;
    engine::Call<int> _open;
    engine::Size _bannerSize;
    int _middle = 0;                          // an index into _banners
    std::array<engine::Sprite*, 3> _shown{};  // from left to right
    int _idleFrames = 0;                      // since the last turn or touch
    int _heldFrames = 0;                      // of the present touch; 0 without one
    bool _turning = false;
};
