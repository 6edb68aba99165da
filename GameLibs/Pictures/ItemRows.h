#pragma once

#include <functional>
#include <string>

#include "Classes/MasterData/CharacterData.h"
#include "Classes/MasterData/ItemData.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/IconButton.h"
#include "engine/Sprite.h"

// The rows of the item lists in the land and the workshop.

struct ItemRow
{
    engine::Ref<engine::Sprite> row;
    engine::Sprite* icon;
    ExLabel* stars;

    engine::Vec iconMiddle() const
    {
        return icon->position() + engine::Vec{icon->size().width / 2, 0};
    }
};
// A row with the item's icon, name and stars. `mark` stands on the icon, `note` below the name.
ItemRow createItemRow(const _ItemData& item, const std::string& mark, const std::string& note = {});

// Lets the row's icon take turns with the icon of the monster that wears the item.
void showWearer(const ItemRow& row, const _CharacterData& wearer, unsigned styleId);
// The item's icon with a count or a plus value on its lower edge.
engine::Ref<engine::Sprite> createMarkedItemIcon(const _ItemData& item, const std::string& mark);

// The four buttons from which a list of weapons, guards, materials or special items is opened.
void addItemKindMenu(engine::Node& screen, const IconButton::Layout& layout,
                     const std::function<void(int kind)>& chosen);
const std::string& itemKindName(int kind);
// Adds the panel that stands in place of an empty list. `textKey` names a popup text, and
// `textHeight` is a part of the panel's height.
void addEmptyListPanel(engine::Node& screen, engine::Vec place, const char* textKey = "NoItem",
                       float textHeight = 0.7f);
