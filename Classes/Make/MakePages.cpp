#include "Classes/Make/MakePages.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/UserData/Rules/Power.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using CPPMyStd::createNumberWithComma;
using LayoutUtility::placeOn;

namespace {

// A panel and its button fill a short screen; a tall one has three equal gaps around them.
constexpr float kPanelSpace = 180;
constexpr float kButtonHeight = 56;
constexpr float kEmptyPanelHeight = 11 / 30.0f;  // part of the window's height

constexpr float kPageMargin = 16;
constexpr float kPageEdge = 9;  // the width of its frame
constexpr float kIconX = 0.2f;  // parts of the page's width
constexpr float kFiguresX = 0.48f;
constexpr float kFigureLines = 5;  // in a weapon's block of figures
constexpr float kFigureSpacing = 2;

// On a row.
constexpr Vec kEquipPlace{56, 45};
constexpr float kGoldY = 45;
constexpr float kGoldScale = 0.75f;
constexpr float kPriceGap = 9;
constexpr float kLowStarsY = 16;

float panelGap()
{
    return (listSpace().height - kPanelSpace - kButtonHeight) / 3;
}

}  // namespace

// --- Texts

std::string productCountText(int count)
{
    return count > 1 ? "×" + createNumberWithComma(count) : "";
}

std::string durationText(std::time_t seconds)
{
    using namespace CPPMyStd;
    return createTimeString(seconds, kAllHours | kMinutes | kSeconds);
}

// --- Pages

Vec panelPlace(float height)
{
    return panelButtonPlace() + Vec{0, kButtonHeight / 2 + panelGap() + height / 2};
}

Vec panelButtonPlace()
{
    return {listSpace().width / 2, kFooterHeight + panelGap() + kButtonHeight / 2};
}

Vec emptyListPlace()
{
    const auto [width, height] = display().windowSize();
    return {width / 2, kEmptyPanelHeight * height};
}

void addItemName(Node& page, const _ItemData& item, float height)
{
    LayoutUtility::fitWidth(*addAt(page, createItemNameLabel(item), placeOn(page, {0.5f, height})),
                            page.size().width - 2 * kPageMargin);
}

void addPageText(Node& page, const std::string& text, float height)
{
    ExLabel* const label = addCentredText(page, text, placeOn(page, {0.5f, height}));
    LayoutUtility::fitWidth(*label, page.size().width - 2 * kPageMargin);
}

ItemSummary summaryOf(const UserData& user, const _UserWeaponData& weapon)
{
    const ItemMaster& items = user.master.items;
    return {items.find(weapon.itemId),
            createPlusNumStr(weapon.plus),
            {getAtk(items, weapon), getDef(items, weapon)}};
}

ShownSummary addItemSummary(Node& page, const ItemSummary& summary, float height)
{
    const auto& [item, mark, power] = summary;
    Sprite* const icon =
        addAt(page, createMarkedItemIcon(item, mark), placeOn(page, {kIconX, height}));
    const float lines = item.hasPower() ? kFigureLines : 1;
    const Vec firstLine = placeOn(page, {kFiguresX, height}) +
                          Vec{0, (lines - 1) / 2 * (statHeight() + kFigureSpacing)};
    return {icon,
            createItemDetail(page, firstLine, item, power.attack, power.defence, kFigureSpacing)};
}

void addChange(ExLabel& figure, int change)
{
    const std::string text = (change > 0 ? "（+" : "（") + createNumberWithComma(change) + "）";
    Node& page = *figure.parent();
    const Vec left = figure.position() + Vec{figure.size().width, 0};
    LayoutUtility::fitWidth(*addLabel(page, text, whiteText(11), left, pivot::kLeft),
                            page.size().width - kPageEdge - left.x);
}

// --- Rows

ItemRow createWeaponRow(const UserData& user, unsigned weaponId)
{
    const _UserWeaponData& weapon = user.weapons.find(weaponId);
    return createItemRow(user.master.items.find(weapon.itemId), createPlusNumStr(weapon.plus));
}

bool markWearer(const ItemRow& row, const UserData& user, unsigned weaponId)
{
    const unsigned wearerId = wearerOf(user, weaponId);
    if (wearerId == 0) return false;
    const _UserMonsterData& wearer = user.monsters.find(wearerId);
    showWearer(row, user.master.monsters.find(wearer.monsterId), wearer.styleId);
    addLabel(*row.row, generalText("Equip"), redText(11), kEquipPlace, pivot::kLeft);
    return true;
}

void addRowPrice(const ItemRow& row, int gold, float x)
{
    const Vec place{x * row.row->size().width, kGoldY};
    addPicture(*row.row, picture::kGold, place)->setScale(kGoldScale);
    addLabel(*row.row, createNumberWithComma(gold), yellowText(11), place + Vec{kPriceGap, 0},
             pivot::kLeft);
    row.stars->setPosition(row.stars->position().x, kLowStarsY);
}
