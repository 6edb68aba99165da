#pragma once

#include <cstddef>
#include <ctime>
#include <map>
#include <string>
#include <vector>

#include "GameLibs/Core/HttpConnection.h"

// The places that show campaigns, under the numbers that the server knows them by.
enum class CampaignScreen { EventPager, HomeBanners, Summon, MarketMenu, StoneBuy, HomePages = 6 };

// A sale or an event that the game advertises with a banner and a web page.
struct CampaignData
{
    int id = 0;
    std::string bannerPath;  // on the server; "" without a banner
    std::string bannerFile;  // on the device
    std::vector<int> kinds;  // by CampaignScreen: not 0 where the campaign is shown
    int beginnerKind = 0;    // 1 to 3: only for new players
    bool operator==(const CampaignData&) const = default;
};

// The part of the player's record that offers for beginners depend on.
struct Beginner
{
    std::time_t registeredAt = 0;
    unsigned used = 0;  // bit 0 to 2: the offer of beginner kind 1 to 3 has been used

    // True while the time for beginners' offers lasts: the "beginner_flg" of a campaign's page.
    bool isNew(std::time_t now) const;
};
// True while the beginners' offer of this kind, 1 to 3, is open to the player.
bool checkBiginner(int kind, const Beginner& player, std::time_t now);

// The campaigns, with their banners on the device.
class Campaign
{
public:
    void createCampData();
    // Poll once a frame: true when the campaign list has arrived. The banners' download has started
    // by then.
    bool checkCampRequestData();
    // Poll once a frame: true when the banners have arrived. A campaign whose banner can't be
    // fetched has none.
    bool checkCreatedBannerData();

    // The campaigns to show on a screen. The summons and the market show an open offer for
    // beginners alone.
    std::vector<CampaignData> getCampaignData(CampaignScreen screen, const Beginner& player,
                                              std::time_t now) const;

private:
    void read(const Reply& reply);
    void createBannerData();
    bool responseCreateBannerData(std::size_t index);

    std::vector<CampaignData> _campaigns;
    std::map<std::size_t, PictureExchange> _banners;  // by the campaign's index
    std::size_t _bannerIndex = 0;  // the first campaign whose banner is still awaited
    Exchange _exchange{"/campaign/campaign.php", "Campaign", Content::records(2, 3)};
};
