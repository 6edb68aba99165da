#include "Classes/Make/SelectMaterialWeapon.h"

#include <ranges>

#include "Classes/Make/MakePages.h"
#include "GameLibs/Common/PickBar.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ListRows.h"
#include "GameLibs/Pictures/Stars.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Log.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

// On a row.
constexpr Vec kAttackCaptionPart{0.75f, 0.75f};
constexpr Vec kAttackPart{0.875f, 0.75f};
constexpr Vec kStarsPart{2 / 3.0f, 0};
constexpr Vec kStarsOffset{0, 8};
constexpr Vec kPickMarkOffset{20, -12};  // from the upper left corner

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
    createRarityStar(*row, weapon.item.rarity, placeOn(*row, kStarsPart) + kStarsOffset);
    addLabel(*row, generalText("Atk") + "：", whiteText(11), placeOn(*row, kAttackCaptionPart));
    addLabel(*row, CPPMyStd::createNumberWithComma(weapon.power.attack), yellowText(11),
             placeOn(*row, kAttackPart));
    if (_picks.isPicked(weaponId)) {
        Sprite* const mark = addPicture(*row, "statusNewApply.png",
                                        placeOn(*row, pivot::kTopLeft) + kPickMarkOffset);
        addPicture(*mark, "rareStar.png", middleOf(*mark));
    }
    if (!isSelectable(weaponId)) listRow::addMask(*row);
    return row;
}

void SelectMaterialWeapon::createUseMaterialPopup(unsigned weaponId)
{
    if (!takesInput()) return;
    const ItemSummary weapon = summaryOf(_user, _user.weapons.find(weaponId));
    Node& page = openPopupPage();
    addItemName(page, weapon.item, kNameHeight);
    addItemSummary(page, weapon, kSummaryHeight);
    addPageText(page, popupText("MaterialUseWorning"), kWarningHeight);
    awaitYesNo({.yes = {this, [this, weaponId] { togglePick(weaponId); }},
                .yesButton = _picks.isPicked(weaponId) ? PopUpButton::Release : PopUpButton::Use,
                .yesSound = sound::kPress});
}

void SelectMaterialWeapon::togglePick(unsigned weaponId)
{
    _picks.toggle(weaponId, _user.weapons.find(weaponId).itemId);
    if (_picks.isPicked(weaponId)) logPicks();
    _create->setEnabled(_picks.isComplete());
    _list->reload();
}

// Logs the required and the picked count of each item, up to the first one that still lacks picks.
void SelectMaterialWeapon::logPicks() const
{
    const auto itemOf = [this](unsigned weaponId) { return _user.weapons.find(weaponId).itemId; };
    for (const auto& [itemId, required] : requiredWeapons(_user, _recipe)) {
        const auto picked = std::ranges::count(_picks.weaponIds(), itemId, itemOf);
        log("itemID : %d compare %d <--> %d", static_cast<int>(itemId), required,
            static_cast<int>(picked));
        if (picked != required) return;
    }
}

void SelectMaterialWeapon::pushMake()
{
    if (!takesInput()) return;
    _create->setEnabled(false);
    startMaking({.weaponIds = _picks.weaponIds()});
}
