#pragma once

#include <vector>

#include "GameLibs/GameData/AdventureSettings.h"
#include "GameLibs/GameData/SettlementData.h"
#include "engine/Node.h"

// The factor that an area's campaign and the player's packs together put on one kind of figure,
// such as the experience.
struct Variation
{
    AreaCampaign kind;
    int percent;
    bool byPack;
    bool operator==(const Variation&) const = default;
};
// The variations in force in the area, in the order of AreaCampaign.
std::vector<Variation> findVariations(const AdventureSetting& campaigns, unsigned areaId,
                                      const AppPackData& pack);

// Shows an area's variations in turn in the stage's lower right corner, each as icon and "×1.5".
class AdventureVariationIcon : public engine::Node
{
public:
    // Finds the area's variations, with the packs that the player has now.
    void setData(unsigned areaId, const AdventureSetting& campaigns);
    // Shows the next variation. From then on the variations take turns without further calls.
    void view();

private:
    std::vector<Variation> _variations;
    std::size_t _displayCount = 0;
};
