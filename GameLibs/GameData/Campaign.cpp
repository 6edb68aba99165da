#include "GameLibs/GameData/Campaign.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "engine/Log.h"

namespace {

std::string bannerTag(std::size_t index)
{
    return "LoadBanner;" + std::to_string(index);
}

bool isFor(const CampaignData& campaign, int screen)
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
    if (kind < 1 || kind > 3) return false;
    if (!player.isNew(now)) return false;
    return (player.used >> (kind - 1) & 1) == 0;
}

void Campaign::createCampData()
{
    _exchange.ask();
}

bool Campaign::checkCampRequestData()
{
    return _exchange.check([this](const Reply& reply) { read(reply); });
}

void Campaign::read(const Reply& reply)
{
    _campaigns.clear();
    _bannerIndex = 0;
    for (std::size_t field = 2; field < reply.size(); ++field) {
        const std::size_t index = field - 2;
        const Row row = reply.list(field, "@");
        CampaignData& campaign = _campaigns.emplace_back();
        campaign.id = row.number(0);
        campaign.number = static_cast<int>(index) + 1;
        if (row.text(1).find("{not_banner}") == std::string_view::npos) {
            campaign.bannerPath = row.list(1, ":").text(0);
        }
        campaign.bannerFile = "CampaignBanner_" + std::to_string(index) + ".png";
        campaign.kinds = row.numbers(2, "_");
        campaign.beginnerKind = row.number(3);
        if (campaign.bannerPath.empty()) continue;
        HttpConnection::getInstance().connectImage("/" + campaign.bannerPath, bannerTag(index),
                                                   false);
    }
}

bool Campaign::checkCreatedBannerData()
{
    HttpConnection& link = HttpConnection::getInstance();
    for (; _bannerIndex < _campaigns.size(); ++_bannerIndex) {
        CampaignData& campaign = _campaigns[_bannerIndex];
        if (!campaign.bannerPath.empty()) {
            const std::string tag = bannerTag(_bannerIndex);
            const auto reply = link.getRequestData(tag);
            if (!reply && !link.isRefused(tag)) return false;
            link.deleteRequestData(tag);
            if (reply && reply->number(0) == 200 &&
                CPPMyStd::writeFile(campaign.bannerFile, reply->text(1))) {
                continue;
            }
            engine::warn("No banner %s", campaign.bannerPath.c_str());
            campaign.bannerPath.clear();
        }
        // No banner is better than the banner of an earlier campaign.
        CPPMyStd::deleteFile(campaign.bannerFile);
    }
    return true;
}

std::vector<CampaignData> Campaign::getCampaignData(int screen, const Beginner& player,
                                                    std::time_t now) const
{
    const bool beginnersFirst = screen >= 2 && screen <= 4;
    const bool needsBanner = screen == 1;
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
