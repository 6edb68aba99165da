#include "Classes/Market/CampaignPage.h"

#include <algorithm>

#include "GameLibs/GameData/GameData.h"
#include "GameLibs/PopUps/WebViewWrapper.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Binary.h"

using namespace engine;

Ref<Sprite> CampaignBanner::createRow(float rowHeight) const
{
    const auto banner = make<Sprite>(picture);
    banner->setScale(std::min(1.0f, rowHeight / banner->size().height));
    return banner;
}

void CampaignBanner::openPage(Node& layer) const
{
    layer.add(WebViewWrapper::create(campaignPageAddress(id), {}));
}

std::vector<CampaignBanner> listCampaignBanners(CampaignScreen screen)
{
    const GameData& game = GameData::getInstance();
    std::vector<CampaignBanner> banners;
    for (const CampaignData& campaign : game.campaigns.getCampaignData(
             screen, UserData::getInstance().beginner(), game.getSystemTime())) {
        const Ref<Texture> picture = Binary::readBinaryGraphicToTexture(campaign.bannerFile, true);
        if (picture) banners.push_back({campaign.id, picture});
    }
    return banners;
}

std::string campaignPageAddress(int id, const std::string& extraFields)
{
    const UserData& user = UserData::getInstance();
    const bool isBeginner = user.beginner().isNew(GameData::getInstance().getSystemTime());
    return HttpConnection::createURL("/campaign/detail.php") + "?id=" + std::to_string(id) +
           extraFields + "&own_id=" + std::to_string(user.me.ownId) +
           "&beginner_flg=" + (isBeginner ? "1" : "0");
}
