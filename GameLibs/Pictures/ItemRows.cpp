#include "GameLibs/Pictures/ItemRows.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Pictures/Stars.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "GameLibs/Widgets/TakeTurns.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr float kIconLeft = 0.25f;  // in widths of the icon
constexpr float kNameWidth = 164;
constexpr float kNoteLift = 8;  // of the name above a note
constexpr float kNoteDrop = 13;
constexpr Vec kStarsPart{0.78f, 0.5f};
constexpr float kWearerStaySeconds = 1;
constexpr float kWearerFadeSeconds = 1;

constexpr struct KindButton
{
    int kind;
    const char* key;
    const char* icon;
} kKinds[] = {
    {_ItemData::Weapon, "Weapon", "iconWeapon.png"},
    {_ItemData::Guard, "Guard", "iconGuard.png"},
    {_ItemData::Material, "Material", "iconMaterialItem.png"},
    {_ItemData::SpecialItem, "SpecialItem", "iconSpecialItem.png"},
};

}  // namespace

Ref<Sprite> createMarkedItemIcon(const _ItemData& item, const std::string& mark)
{
    const Ref<Sprite> icon = createItemIcon(item);
    addLabel(*icon, mark, yellowText(11), placeOn(*icon, pivot::kBottom), pivot::kBottom);
    return icon;
}

ItemRow createItemRow(const _ItemData& item, const std::string& mark, const std::string& note)
{
    const Ref<Sprite> row = createPicture(picture::kRow);
    const Vec middle = middleOf(*row);
    Sprite* const icon = row->add(createMarkedItemIcon(item, mark));
    icon->setPosition(kIconLeft * icon->size().width, middle.y);
    icon->setAnchor(pivot::kLeft);
    LayoutUtility::fitWidth(
        *addAt(*row, createItemNameLabel(item), middle + Vec{0, note.empty() ? 0 : kNoteLift}),
        kNameWidth);
    if (!note.empty()) addLabel(*row, note, whiteText(11), middle - Vec{0, kNoteDrop});
    ExLabel* const stars = addLabel(*row, createRarityStar(item.rarity), yellowText(11),
                                    placeOn(*row, kStarsPart), pivot::kLeft);
    return {row, icon, stars};
}

void showWearer(const ItemRow& row, const _CharacterData& wearer, unsigned styleId)
{
    takeTurns(*row.icon, *addAt(*row.row, createIcon(wearer, styleId), row.iconMiddle()),
              kWearerStaySeconds, kWearerFadeSeconds);
}

void addItemKindMenu(Node& screen, const IconButton::Layout& layout,
                     const std::function<void(int)>& chosen)
{
    Menu* const menu = screen.add(make<Menu>());
    for (std::size_t i = 0; i < std::size(kKinds); ++i) {
        addIconButton(*menu, {generalText(kKinds[i].key), kKinds[i].icon, 1, layout},
                      iconButtonPlace(i), {&screen, [chosen, i] { chosen(kKinds[i].kind); }});
    }
}

const std::string& itemKindName(int kind)
{
    const auto found = std::ranges::find(kKinds, kind, &KindButton::kind);
    return generalText(found == std::end(kKinds) ? "Material" : found->key);
}

void addEmptyListPanel(Node& screen, Vec place, const char* textKey, float textHeight)
{
    Sprite* const panel = addPicture(screen, picture::kPanel, place);
    addCentredText(*panel, popupText(textKey), placeOn(*panel, {0.5f, textHeight}));
}
