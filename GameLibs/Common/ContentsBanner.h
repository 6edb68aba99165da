#pragma once

#include <string>
#include <vector>

#include "GameLibs/Core/Fetcher.h"
#include "GameLibs/Core/HttpConnection.h"
#include "engine/Node.h"

// The banners at the bottom of the title, which take turns and open a web page when touched. The
// server says at each start which there are; their pictures are kept on the device.
class ContentsBanner
{
public:
    struct Banner
    {
        std::string imageName;
        std::string linkUrl;
        int weight = 0;  // the more, the more often it is chosen
    };

    static ContentsBanner& getInstance();

    // Advances the load by one step. Returns true once, when the banners and their pictures have
    // arrived; the next call starts over.
    bool checkAndRequestBannerLoad();
    // For a start-up that was broken off.
    void loadAfresh() { _step = Step::Start; }

    // The server wants the advertising service's banner instead.
    bool bannerStop() const { return _bannerStop; }
    bool showsBanners() const { return !_bannerStop && _viewCount > 0; }

    // Picks the banners to show by lot: `count` of them, or as many as the server wants.
    void setViewBanner(int count);
    const std::vector<Banner>& viewBanners() const { return _viewBanners; }
    // Puts them on a layer, where the first appears after some seconds.
    void addBannerFadeIn(engine::Node& layer, int z, float delay) const;

private:
    enum class Step { Start, List, Pictures };

    void read(const Reply& reply);
    std::vector<std::string> makeDownloadList() const;

    Step _step = Step::Start;
    // A refusal must not keep the player from the title.
    Exchange _question{
        {.path = "/contents_banner/get_data.php", .tag = "ContentsBannerData", .awaited = false}};
    const engine::Ref<Fetcher> _pictures = engine::make<Fetcher>();

    std::vector<Banner> _banners;
    int _viewCount = 1;
    float _changeInterval = 0.5f;  // seconds
    bool _bannerStop = true;
    std::vector<Banner> _viewBanners;
};

// Which of the banners a number from 1 to 100 hits.
std::size_t bannerHit(const std::vector<ContentsBanner::Banner>& banners, int number);
