#pragma once

#include "engine/Node.h"

// A centred row of badges for the campaigns that run in one part of the game. Without a campaign
// the row has no size.
namespace BoostIcon {

enum Kind { Continent = 1, Area, EventArea, Land, Workshop, Summon };

// `id` is that of the continent or area.
engine::Ref<engine::Node> create(Kind kind, unsigned id = 0);

}  // namespace BoostIcon
