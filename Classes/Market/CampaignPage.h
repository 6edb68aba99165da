#pragma once

#include <string>
#include <vector>

#include "GameLibs/GameData/Campaign.h"
#include "engine/Sprite.h"

// A campaign as a row of one of the market's lists.
struct CampaignBanner
{
    int id;
    engine::Ref<engine::Texture> picture;

    // The picture, scaled down to `rowHeight` points if it is taller.
    engine::Ref<engine::Sprite> createRow(float rowHeight) const;
    void openPage(engine::Node& layer) const;
};

// The campaigns of a screen. A campaign whose banner couldn't be downloaded is left out: its
// row would be blank.
std::vector<CampaignBanner> listCampaignBanners(CampaignScreen screen);

// The address of a campaign's web page, as the market's screens open it. `extraFields` follow the
// id, each as "&name=value".
std::string campaignPageAddress(int id, const std::string& extraFields = {});
