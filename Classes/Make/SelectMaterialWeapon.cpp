#include "Classes/Make/SelectMaterialWeapon.h"

#include <ranges>

#include "Classes/Make/MakePages.h"
#include "GameLibs/Common/PickBar.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/Stars.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// On a row.
constexpr Vec kAttackPart{0.84f, 0.77f};
constexpr Vec kStarsPlace{214, 14};
constexpr Vec kPickMarkPlace{16, 46};

// Parts of the popup's height.
constexpr float kNameHeight = 0.77f;
constexpr float kSummaryHeight = 0.48f;
constexpr float kWarningHeight = 0.16f;

}  // namespace

void SelectMaterialWeapon::init()
{
    if (!hasChoices()) return openScreen(place::kSelectMakeSlot);
    const std::map<unsigned, int> required = requiredWeapons(_user, _recipe);
    const auto itemIds = std::views::keys(required);
    _weapons = _user.weapons.getWeaponDataByID({itemIds.begin(), itemIds.end()}, true);
    if (_weapons.empty()) return returnScene(place::kIndividualItem);
    _picks = MaterialPicks(required);

    _list = add(RowList::create(
        this, {.count = [this] { return _weapons.size(); },
               .create = [this](std::size_t row) { return createRow(_weapons[row]); },
               .chosen = [this](std::size_t row) { createUseMaterialPopup(_weapons[row]); },
               .isEnabled = [this](std::size_t row) { return isSelectable(_weapons[row]); },
               .space = PickBar::spaceAbove(),
               .align = RowList::Align::Top}));
    _create = addButton(*add(make<Menu>()), {"cellBg8.png", generalText("Creation")},
                        {size().width / 2, kFooterHeight + RowList::kRowHeight / 2},
                        {this, [this] { pushMake(); }});
    _create->setEnabled(false);
    addWayBack(place::kIndividualItem);
}

bool SelectMaterialWeapon::isSelectable(unsigned weaponId) const
{
    if (_picks.isPicked(weaponId)) return true;
    return wearerOf(_user, weaponId) == 0 && _picks.needsMore(_user.weapons.find(weaponId).itemId);
}

Ref<Node> SelectMaterialWeapon::createRow(unsigned weaponId) const
{
    const ItemSummary weapon = summaryOf(_user, _user.weapons.find(weaponId));
    const auto [row, icon, stars] = createItemRow(weapon.item, weapon.mark);
    stars->removeFromParent();
    createRarityStar(*row, weapon.item.rarity, kStarsPlace);
    addFigure(*row, generalText("Atk"), CPPMyStd::createNumberWithComma(weapon.power.attack),
              kAttackPart);
    if (_picks.isPicked(weaponId)) {
        Sprite* const mark = addPicture(*row, "statusNewApply.png", kPickMarkPlace);
        addPicture(*mark, "rareStar.png", middleOf(*mark));
    }
    if (!isSelectable(weaponId)) greyOut(*row);
    return row;
}

void SelectMaterialWeapon::createUseMaterialPopup(unsigned weaponId)
{
    if (!takesInput()) return;
    const ItemSummary weapon = summaryOf(_user, _user.weapons.find(weaponId));
    const Ref<Node> page = createPage();
    addItemName(*page, weapon.item, kNameHeight);
    addItemSummary(*page, weapon, kSummaryHeight);
    addPageText(*page, popupText("MaterialUseWorning"), kWarningHeight);
    openPopUp(page);
    awaitYesNo({.yes = {this, [this, weaponId] { togglePick(weaponId); }},
                .yesButton = _picks.isPicked(weaponId) ? PopUpButton::Release : PopUpButton::Use,
                .yesSound = sound::kPress});
}

void SelectMaterialWeapon::togglePick(unsigned weaponId)
{
    _picks.toggle(weaponId, _user.weapons.find(weaponId).itemId);
    _create->setEnabled(_picks.isComplete());
    _list->reload();
}

void SelectMaterialWeapon::pushMake()
{
    if (!takesInput()) return;
    _create->setEnabled(false);
    startMaking(_picks.weaponIds());
}
