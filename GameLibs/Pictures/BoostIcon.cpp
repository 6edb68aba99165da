#include "GameLibs/Pictures/BoostIcon.h"

#include <algorithm>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Sprite.h"

using namespace engine;

namespace {

using Badges = std::vector<std::string>;

constexpr std::pair<AreaCampaign, const char*> kAreaBadges[] = {
    {AreaCampaign::ActionPoints, "Actpt"}, {AreaCampaign::Drop, "Drop"},
    {AreaCampaign::Hero, "Hero"},          {AreaCampaign::Exp, "Exp"},
    {AreaCampaign::Gold, "Gold"},          {AreaCampaign::Conquest, "Stormed"}};

Badges areaBadges(unsigned id)
{
    // An area without heroes has rare bosses instead.
    const _AreaData& area = MasterData::getInstance().areas.find(id);
    const bool hasHeroes = area.clearKind == _AreaData::kLastDungeon;
    Badges badges;
    for (const auto& [campaign, name] : kAreaBadges) {
        if (GameData::getInstance().settings.adventureSetting.find(campaign, id) <= 0) continue;
        badges.push_back(campaign == AreaCampaign::Hero && !hasHeroes ? "RareBoss" : name);
    }
    return badges;
}

bool hasCampaign(const ContinentData& continent)
{
    const std::set<unsigned> areas = GameData::getInstance().settings.adventureSetting.areas();
    return std::ranges::any_of(continent.areas, [&](unsigned id) { return areas.contains(id); });
}

Badges badgesOf(BoostIcon::Kind kind, unsigned id)
{
    const auto when = [](bool on, const char* name) { return on ? Badges{name} : Badges(); };
    const bool refines = GameData::getInstance().settings.refine.campaign;
    switch (kind) {
        case BoostIcon::Continent:
            return when(hasCampaign(MasterData::getInstance().continents.find(id)), "Campaign");
        case BoostIcon::Area:
        case BoostIcon::EventArea:
            return areaBadges(id);
        case BoostIcon::Land:
            return when(refines, "Refine");
        case BoostIcon::Workshop:
            return when(refines, "Success");
        case BoostIcon::Summon:
            return when(true, "Rare");
    }
    return {};
}

}  // namespace

Ref<Node> BoostIcon::create(Kind kind, unsigned id)
{
    const auto row = make<Node>();
    row->setAnchor(0.5f, 0.5f);
    for (const std::string& name : badgesOf(kind, id)) {
        Sprite* const badge = row->add(createPicture("boost" + name + ".png"));
        badge->setAnchor(0, 0);
        badge->setPosition(row->size().width, 0);
        row->setSize(row->size().width + badge->size().width,
                     std::max(row->size().height, badge->size().height));
    }
    return row;
}
