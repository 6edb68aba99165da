#pragma once

#include "engine/Node.h"

// The campaigns that are on in some part of the game, as a row of badges whose middle lies at its
// place. Without one it has no size.
namespace BoostIcon {

enum Kind { Continent = 1, Area, EventArea, Land, Workshop, Summon };

engine::Ref<engine::Node> create(Kind kind, unsigned id = 0);

}  // namespace BoostIcon
