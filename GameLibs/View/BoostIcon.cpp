#include "GameLibs/View/BoostIcon.h"

#include <algorithm>
#include <string>
#include <vector>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/GameData/GameData.h"
#include "engine/Sprite.h"

using namespace engine;

namespace {

constexpr AreaCampaign kCampaigns[] = {AreaCampaign::ActionPoints, AreaCampaign::Drop,
                                       AreaCampaign::Hero,         AreaCampaign::Exp,
                                       AreaCampaign::Gold,         AreaCampaign::Conquest};

bool isOn(AreaCampaign what, unsigned area)
{
    return GameData::getInstance().settings.adventure.find(what, area).value > 0;
}

std::string badgeOf(AreaCampaign what, unsigned area)
{
    // Heroes come to dungeons of the story only.
    constexpr int kStory = 1;
    switch (what) {
        case AreaCampaign::ActionPoints:
            return "Actpt";
        case AreaCampaign::Drop:
            return "Drop";
        case AreaCampaign::Hero:
            return MasterData::getInstance().areas.find(area).clearKind == kStory ? "Hero"
                                                                                  : "RareBoss";
        case AreaCampaign::Exp:
            return "Exp";
        case AreaCampaign::Gold:
            return "Gold";
        case AreaCampaign::Conquest:
            return "Stormed";
    }
    return "";
}

std::vector<std::string> areaBadges(unsigned area)
{
    std::vector<std::string> badges;
    for (const AreaCampaign what : kCampaigns) {
        if (isOn(what, area)) badges.push_back(badgeOf(what, area));
    }
    return badges;
}

std::vector<std::string> badges(BoostIcon::Kind kind, unsigned id)
{
    const std::vector<std::string> none;
    const bool refines = GameData::getInstance().settings.refine.campaign;
    switch (kind) {
        case BoostIcon::Continent:
            for (const unsigned area : MasterData::getInstance().continents.find(id).areas) {
                if (!areaBadges(area).empty()) return {"Campaign"};
            }
            return none;
        case BoostIcon::Area:
        case BoostIcon::EventArea:
            return areaBadges(id);
        case BoostIcon::Land:
            return refines ? std::vector<std::string>{"Refine"} : none;
        case BoostIcon::Workshop:
            return refines ? std::vector<std::string>{"Success"} : none;
        case BoostIcon::Summon:
            return {"Rare"};
    }
    return none;
}

}  // namespace

Ref<Node> BoostIcon::create(Kind kind, unsigned id)
{
    const auto row = make<Node>();
    row->setAnchor(0.5f, 0.5f);
    for (const std::string& name : badges(kind, id)) {
        Sprite* const badge = row->add(make<Sprite>(Texture::load("boost" + name + ".png")));
        badge->setAnchor(0, 0);
        badge->setPosition(row->size().width, 0);
        row->setSize(row->size().width + badge->size().width,
                     std::max(row->size().height, badge->size().height));
    }
    return row;
}
