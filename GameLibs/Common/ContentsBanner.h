#pragma once

#include <string>
#include <vector>

#include "GameLibs/Core/Fetcher.h"
#include "GameLibs/Core/HttpConnection.h"
#include "engine/Node.h"

// One banner of the title.
struct _contentsBannerImageData
{
    std::string imageName;
    std::string linkUrl;  // "": a touch does nothing
    int weight = 0;       // a heavier banner is drawn more often
};

// The banners at the bottom of the title, which take turns and open a web page when touched. The
// server says at each start which there are; their pictures are kept on the device.
class ContentsBanner
{
public:
    static ContentsBanner& getInstance();

    // Advances the load by one step. Returns true once, when the banners and their pictures have
    // arrived; the next call starts over.
    bool checkAndRequestBannerLoad();
    // Makes the next load start over, after a start-up that was broken off.
    void loadAfresh() { _loadState = Step::Start; }

    // True when the server wants the advertising service's banner instead.
    bool bannerStop() const { return _bannerStop; }
    bool showsBanners() const { return !_bannerStop && _viewCount > 0; }

    // Picks the banners to show by lot: `count` of them, or as many as the server wants.
    void setViewBanner(int count);
    const std::vector<_contentsBannerImageData>& viewBanners() const { return _viewBannerList; }
    // Adds the picked banners to a layer; the first fades in after `delay` seconds.
    void addBannerFadeIn(engine::Node& layer, int z, float delay) const;

private:
    enum class Step { Start, List, Pictures };

    void requestGetBannerData();
    bool checkRequestGetBannerData();
    void read(const Reply& reply);
    void requestGetBannerImage();
    std::vector<std::string> makeDownloadList() const;

    Step _loadState = Step::Start;
    // No failure may keep the player from the title.
    Exchange _exchange{{.path = "/contents_banner/get_data.php",
                        .tag = "ContentsBannerData",
                        .reply = Content::counted(2, 1, 1),
                        .dispensable = true}};
    const engine::Ref<Fetcher> _pictures = engine::make<Fetcher>();

    std::vector<_contentsBannerImageData> _bannerDataList;
    int _viewCount = 1;
    float _changeInterval = 0.5f;  // seconds
    bool _bannerStop = true;
    std::vector<_contentsBannerImageData> _viewBannerList;
};

// The index of the banner that a drawn number from 1 to 100 picks, by the weights.
std::size_t bannerHit(const std::vector<_contentsBannerImageData>& banners, int number);
