#pragma once

#include <vector>

#include "GameLibs/Common/Summon/SummonAnimationBridge.h"
#include "engine/Node.h"

// The popups below the stage that show a summon's results, each at its place in the window.
// Levels and power are those of the player's monsters, which must have been reloaded.
namespace SummonResultPage {

// One monster with its name, power, type and skill.
engine::Ref<engine::Node> createSingle(const LotResult& result, bool inAdventure);
// The icons of a ten-pull.
engine::Ref<engine::Node> createGrid(const std::vector<LotResult>& results);
// The icons of a ten-pull, spinning in one after the other among stars. `starIndex` counts the
// stars, and must outlive the popup.
engine::Ref<engine::Node> createList(const std::vector<LotResult>& results, int& starIndex);

}  // namespace SummonResultPage
