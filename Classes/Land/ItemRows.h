#pragma once

#include <string>

#include "Classes/MasterData/ItemData.h"
#include "engine/Sprite.h"

// What the land's lists of items have in common.

struct ItemRow
{
    engine::Ref<engine::Sprite> row;
    engine::Sprite* icon;
};
// A row with the item's icon, name and stars. `mark` stands on the icon, `note` below the name.
ItemRow createItemRow(const _ItemData& item, const std::string& mark, const std::string& note = {});

// The item's icon with a count or a plus value on its lower edge.
engine::Ref<engine::Sprite> createMarkedItemIcon(const _ItemData& item, const std::string& mark);

// The panel that stands in place of an empty list.
void addNoItemPanel(engine::Node& screen, engine::Vec place);
