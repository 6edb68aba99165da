#pragma once

#include <array>
#include <vector>

#include "GameLibs/GameData/Campaign.h"
#include "engine/Call.h"
#include "engine/Sprite.h"

// The banners of what is going on, as a ring above the footer: one in the middle, its neighbours
// small and dark at both edges. They turn by themselves or with a flick, and a tap opens the one in
// the middle.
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
    engine::Vec spot(int place) const;
    engine::Sprite* addBanner(int index, int place);
    void addArrow(int side);
    void updateBanner();
    void changeViewBanner(int way, float seconds);
    void letGo();

    std::vector<Banner> _banners;
    engine::Call<int> _open;
    engine::Size _size;  // of a banner
    int _middle = 0;
    std::array<engine::Sprite*, 3> _shown{};  // from left to right
    int _untouched = 0;                       // steps since the last turn or touch
    int _held = 0;                            // steps of the present touch; 0: there is none
    bool _turning = false;
};
