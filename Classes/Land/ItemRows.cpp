#include "Classes/Land/ItemRows.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/Stars.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr float kIconLeft = 8;
constexpr float kNameWidth = 164;
constexpr float kNoteLift = 8;  // of the name, to make room
constexpr float kNoteDrop = 13;
constexpr Vec kStarsPart{0.785f, 0.5f};

}  // namespace

Ref<Sprite> createMarkedItemIcon(const _ItemData& item, const std::string& mark)
{
    const Ref<Sprite> icon = createItemIcon(item);
    addLabel(*icon, mark, yellowText(11), placeOn(*icon, pivot::kBottom), pivot::kBottom);
    return icon;
}

ItemRow createItemRow(const _ItemData& item, const std::string& mark, const std::string& note)
{
    const Ref<Sprite> row = createPicture("cellBg.png");
    const Vec middle = middleOf(*row);
    Sprite* const icon = addAt(*row, createMarkedItemIcon(item, mark), {kIconLeft, middle.y});
    icon->setAnchor(pivot::kLeft);
    LayoutUtility::fitWidth(
        *addAt(*row, createItemNameLabel(item), middle + Vec{0, note.empty() ? 0 : kNoteLift}),
        kNameWidth);
    if (!note.empty()) addLabel(*row, note, whiteText(11), middle - Vec{0, kNoteDrop});
    addLabel(*row, createRarityStar(item.rarity), yellowText(11), placeOn(*row, kStarsPart),
             pivot::kLeft);
    return {row, icon};
}

void addNoItemPanel(Node& screen, Vec place)
{
    Sprite* const panel = addPicture(screen, "popupBg.png", place);
    addLabel(*panel, popupText("NoItem"), whiteText(11), middleOf(*panel));
}
