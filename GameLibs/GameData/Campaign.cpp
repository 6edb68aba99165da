#include "GameLibs/GameData/Campaign.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "engine/Log.h"

namespace {

constexpr int kBeginnerKinds = 3;

bool isFor(const CampaignData& campaign, CampaignScreen screen)
{
    const auto kind = static_cast<std::size_t>(screen);
    return kind < campaign.kinds.size() && campaign.kinds[kind] != 0;
}

}  // namespace

bool Beginner::isNew(std::time_t now) const
{
    return now <= registeredAt + define("BIGINNER_TIME");
}

bool checkBiginner(int kind, const Beginner& player, std::time_t now)
{
    if (kind < 1 || kind > kBeginnerKinds) return false;
    if (!player.isNew(now)) return false;
    return (player.used >> (kind - 1) & 1) == 0;
}

void Campaign::createCampData()
{
    _exchange.ask();
}

bool Campaign::checkCampRequestData()
{
    return _exchange.check([this](const Reply& reply) {
        read(reply);
        createBannerData();
    });
}

void Campaign::read(const Reply& reply)
{
    _campaigns.clear();
    _banners.clear();
    _bannerIndex = 0;
    for (const Row& row : reply.records(2)) {
        const std::size_t index = _campaigns.size();
        CampaignData& campaign = _campaigns.emplace_back();
        campaign.id = row.number(0);
        if (row.text(1).find("{not_banner}") == std::string_view::npos) {
            campaign.bannerPath = row.list(1, ":").text(0);
        }
        campaign.bannerFile = "CampaignBanner_" + std::to_string(index) + ".png";
        campaign.kinds = row.numbers(2, "_");
        campaign.beginnerKind = row.number(3);
    }
}

void Campaign::createBannerData()
{
    for (std::size_t index = 0; index < _campaigns.size(); ++index) {
        const std::string& path = _campaigns[index].bannerPath;
        if (path.empty()) continue;
        _banners.try_emplace(index, "/" + path, "LoadBanner;" + std::to_string(index));
    }
}

bool Campaign::checkCreatedBannerData()
{
    while (_bannerIndex < _campaigns.size() && responseCreateBannerData(_bannerIndex)) {
        ++_bannerIndex;
    }
    return _bannerIndex == _campaigns.size();
}

// Saves one campaign's banner. Returns false while the banner is still awaited.
bool Campaign::responseCreateBannerData(std::size_t index)
{
    CampaignData& campaign = _campaigns[index];
    if (!campaign.bannerPath.empty()) {
        bool isKept = false;
        const bool hasCome = _banners.at(index).check([&](const std::string& bytes) {
            isKept = !bytes.empty() && CPPMyStd::writeFile(campaign.bannerFile, bytes);
        });
        if (!hasCome || isKept) return hasCome;
        engine::warn("No banner %s", campaign.bannerPath.c_str());
        campaign.bannerPath.clear();
    }
    // The file may still hold the banner of an earlier campaign.
    CPPMyStd::deleteFile(campaign.bannerFile);
    return true;
}

std::vector<CampaignData> Campaign::getCampaignData(CampaignScreen screen, const Beginner& player,
                                                    std::time_t now) const
{
    const bool beginnersFirst = screen == CampaignScreen::Summon ||
                                screen == CampaignScreen::MarketMenu ||
                                screen == CampaignScreen::StoneBuy;
    const bool needsBanner = screen == CampaignScreen::HomeBanners;
    std::vector<CampaignData> shown;
    for (const CampaignData& campaign : _campaigns) {
        if (!isFor(campaign, screen)) continue;
        if (campaign.beginnerKind == 0) {
            if (!needsBanner || !campaign.bannerPath.empty()) shown.push_back(campaign);
        } else if (checkBiginner(campaign.beginnerKind, player, now)) {
            if (beginnersFirst) return {campaign};
            shown.push_back(campaign);
        }
    }
    return shown;
}
