#include "Classes/Make/MakePages.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/UserData/Power.h"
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
constexpr float kIconX = 0.2f;  // parts of the page's width
constexpr float kFiguresX = 0.48f;
constexpr float kFigureLines = 5;  // of a weapon
constexpr float kFigureSpacing = 2;
constexpr float kStoneScale = 0.7f;

// On a row.
constexpr Vec kEquipPlace{56, 45};
constexpr Vec kGoldPlace{232, 43};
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
    return createTimeString(seconds, kHours | kMinutes | kSeconds, true);
}

// --- Pages

Ref<Node> createPage()
{
    const auto page = make<Node>();
    page->setSize(CommonPopUp::getInstance().frame().size());
    page->setAnchor(pivot::kMiddle);
    return page;
}

void openPopUp(const Ref<Node>& page)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.popupSafeCreate();
    popup.addChildEx(page);
}

void awaitReturn(Call<> pressed)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createButton({PopUpButton::Return});
    popup.onPress({&popup, [pressed = std::move(pressed)](PopUpButton) {
                       playSound(sound::kPress);
                       pressed();
                   }});
}

Vec panelPlace(float height)
{
    return panelButtonPlace() + Vec{0, kButtonHeight / 2 + panelGap() + height / 2};
}

Vec panelButtonPlace()
{
    return {listSpace().width / 2, kFooterHeight + panelGap() + kButtonHeight / 2};
}

void addEmptyListPanel(Node& screen, const std::string& text, float textHeight)
{
    Sprite* const panel =
        addPicture(screen, "popupBg.png", placeOn(screen, {0.5f, kEmptyPanelHeight}));
    addPageText(*panel, text, textHeight);
}

void addItemName(Node& page, const _ItemData& item, float height)
{
    LayoutUtility::fitWidth(*addAt(page, createItemNameLabel(item), placeOn(page, {0.5f, height})),
                            page.size().width - 2 * kPageMargin);
}

void addPageText(Node& page, const std::string& text, float height)
{
    ExLabel* const label = addLabel(page, text, whiteText(11), placeOn(page, {0.5f, height}));
    label->setHorizontalAlignment(Align::Center);
    LayoutUtility::fitWidth(*label, page.size().width - 2 * kPageMargin);
}

ExLabel* addFigure(Node& page, const std::string& caption, const std::string& value, Vec part,
                   const TextStyle& captionStyle)
{
    addLabel(page, caption + "：", captionStyle, placeOn(page, part), pivot::kRight);
    return addLabel(page, value, yellowText(11), placeOn(page, part), pivot::kLeft);
}

void addStonePrice(Node& page, int stones, Vec place)
{
    Sprite* const stone = addPicture(page, "buttonBuyStone0.png", place, pivot::kLeft);
    stone->setScale(kStoneScale);
    addLabel(page, "×" + createNumberWithComma(stones), yellowText(11),
             place + Vec{stone->size().width * kStoneScale, 0}, pivot::kLeft);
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
    addLabel(*figure.parent(), text, whiteText(11), figure.position() + Vec{figure.size().width, 0},
             pivot::kLeft);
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

void addRowPrice(const ItemRow& row, int gold)
{
    addPicture(*row.row, "makeIconGold.png", kGoldPlace)->setScale(kGoldScale);
    addLabel(*row.row, createNumberWithComma(gold), yellowText(11), kGoldPlace + Vec{kPriceGap, 0},
             pivot::kLeft);
    row.stars->setPosition(row.stars->position().x, kLowStarsY);
}

void greyOut(Node& row)
{
    addPicture(row, "cellMask.png", middleOf(row));
}
