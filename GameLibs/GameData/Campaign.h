#pragma once

#include <cstddef>
#include <ctime>
#include <string>
#include <vector>

#include "GameLibs/Core/HttpConnection.h"

// Something that the game advertises with a banner and a page.
struct CampaignData
{
    int id = 0;
    int number = 0;          // its place in the list, from 1
    std::string bannerPath;  // on the server; "" without a banner
    std::string bannerFile;  // on the device
    std::vector<int> kinds;  // for each screen, whether it shows this: not 0
    int beginnerKind = 0;    // 1 to 3: only for new players
    bool operator==(const CampaignData&) const = default;
};

// The player, as far as offers for beginners depend on it.
struct Beginner
{
    std::time_t registeredAt = 0;
    unsigned used = 0;  // a bit for each kind of offer

    // True while the time for beginners' offers lasts: the "beginner_flg" of a campaign's page.
    bool isNew(std::time_t now) const;
};
// Whether that kind of offer is still open.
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

    // The campaigns for a screen: 0 event pager, 1 and 6 home, 2 summons, 3 market, 4 stone
    // purchase.
    std::vector<CampaignData> getCampaignData(int screen, const Beginner& player,
                                              std::time_t now) const;

private:
    void read(const Reply& reply);

    std::vector<CampaignData> _campaigns;
    std::size_t _bannerIndex = 0;  // the next banner to come
    Exchange _exchange{"/campaign/campaign.php", "Campaign"};
};
