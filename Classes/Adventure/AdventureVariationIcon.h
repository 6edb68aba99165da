#pragma once

#include <vector>

#include "GameLibs/GameData/AdventureSettings.h"
#include "GameLibs/GameData/SettlementData.h"
#include "engine/Node.h"

// What a campaign and the player's packs together make of one thing in an area.
struct Variation
{
    AreaCampaign kind;
    int percent;
    bool byPack;
    bool operator==(const Variation&) const = default;
};
// All that are in force, in the order of their kinds.
std::vector<Variation> findVariations(const AdventureSetting& campaigns, unsigned areaId,
                                      const AppPackData& pack);

// Shows an area's variations in turn in the stage's lower right corner, each as icon and "×1.5".
class AdventureVariationIcon : public engine::Node
{
public:
    explicit AdventureVariationIcon(std::vector<Variation> variations)
        : _variations(std::move(variations))
    {
    }

    // Shows the next one; from then on they take turns by themselves.
    void view();

private:
    const std::vector<Variation> _variations;
    std::size_t _shown = 0;  // displays so far
};
