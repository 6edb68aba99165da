#include "Classes/Make/SelectSellItem.h"

#include <ranges>

#include "Classes/Make/MakePages.h"
#include "GameLibs/Common/PickBar.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/ListRows.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/ColumnNumbers.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using CPPMyStd::createNumberWithComma;
using LayoutUtility::placeOn;

namespace {

constexpr struct SaleKind
{
    int kind;
    const char* headline;
    float MakeChoice::* depth;
} kKinds[] = {{_ItemData::Material, "SellMaterial", &MakeChoice::materialSaleScroll},
              {_ItemData::Weapon, "SellWeapon", &MakeChoice::weaponScroll},
              {_ItemData::Guard, "SellGuard", &MakeChoice::otherScroll},
              {_ItemData::SpecialItem, "SpecialItem", &MakeChoice::specialSaleScroll}};

constexpr float kPriceX = 0.75f;      // part of a row's width
constexpr float kBarFiguresX = 0.5f;  // part of the bar's width
constexpr Vec kOrderOffset{18, 16};   // of a pick's number, from the middle of the icon

constexpr Vec kNoItemPart{0.5f, 1 / 3.0f};  // of the window
constexpr float kNoItemTallLift = 40;

// The popup of a stack, as parts of its size.
constexpr float kNameHeight = 0.8f;
constexpr float kSummaryHeight = 0.6f;
constexpr float kCountHeight = 0.3f;
constexpr float kCountButtonDistance = 0.25f;
constexpr Vec kStackTotalPart{0.45f, 0.14f};

// The popup of weapons.
constexpr float kQuestionHeight = 0.5f;
constexpr Vec kPicksTotalPart{0.45f, 0.38f};
constexpr Vec kPicksCountPart{0.45f, 0.28f};

const SaleKind& saleKindOf(int kind)
{
    const auto found = std::ranges::find(kKinds, kind, &SaleKind::kind);
    return found == std::end(kKinds) ? kKinds[0] : *found;
}

std::string createSaleNumStr(std::size_t count)
{
    return std::to_string(count) + "/" + std::to_string(kMostSoldWeapons);
}

// Adds "+" right of the count for a `change` of 1, or "-" left of it for -1.
void addCountButton(Menu& menu, const Node& page, int change, Call<> press)
{
    const MenuItem::Look look =
        LayoutUtility::createBaseButtonList({"sellTriangleButton.png", change > 0 ? "+" : "-"});
    for (const Ref<Node>& face : {look.normal, look.pressed}) {
        static_cast<Sprite&>(*face).setFlipX(change < 0);
    }
    const float x = 0.5f + static_cast<float>(change) * kCountButtonDistance;
    menu.add(LayoutUtility::createPushScaleMenuItem(look, std::move(press),
                                                    placeOn(page, {x, kCountHeight})));
}

}  // namespace

void SelectSellItem::init()
{
    greet(generalText(saleKindOf(_choice.kind).headline));
    addWayBack(place::kSelectSellType);
    showLoginStampIfDue();

    _goods = listGoods();
    if (_goods.empty()) return showNoItem();
    tableInit();
    if (sellsWeapons()) addSellInfoMenu();
}

void SelectSellItem::leave()
{
    if (_list && _touchedFirst) _list->scrollToTop();
}

// --- The list

bool SelectSellItem::sellsWeapons() const
{
    return _choice.kind == _ItemData::Weapon || _choice.kind == _ItemData::Guard;
}

std::vector<unsigned> SelectSellItem::listGoods() const
{
    if (sellsWeapons()) return _user.weapons.getWeaponIDByType(_choice.kind);
    const std::map<unsigned, int> held =
        _user.items.getHaveItemDataMap(saleKindOf(_choice.kind).kind);
    const auto itemIds = std::views::keys(held);
    return {itemIds.begin(), itemIds.end()};
}

void SelectSellItem::showNoItem()
{
    const Vec place = placeOn(*this, kNoItemPart) + Vec{0, isTallScreen() ? kNoItemTallLift : 0};
    addEmptyListPanel(*this, place);
}

void SelectSellItem::tableInit()
{
    const auto create = [this](std::size_t row) {
        return sellsWeapons() ? createPickRow(_goods[row]) : createStackRow(_goods[row]);
    };
    _list =
        add(RowList::create(this, {.count = [this] { return _goods.size(); },
                                   .create = create,
                                   .chosen = [this](std::size_t row) { selectRow(row); },
                                   .space = sellsWeapons() ? PickBar::spaceAbove() : listSpace(),
                                   .align = RowList::Align::ExactMiddle}));
    scrollTakeOver(_list, _choice.*saleKindOf(_choice.kind).depth);
}

Ref<Node> SelectSellItem::createStackRow(unsigned itemId) const
{
    const _ItemData& item = _master.items.find(itemId);
    const ItemRow row = createItemRow(item, createNumStr(_user.items.getItemNum(itemId)));
    addRowPrice(row, item.salePrice, kPriceX);
    return row.row;
}

Ref<Node> SelectSellItem::createPickRow(unsigned weaponId) const
{
    const ItemRow row = createWeaponRow(_user, weaponId);
    addRowPrice(row, _master.items.find(_user.weapons.find(weaponId).itemId).salePrice, kPriceX);
    if (markWearer(row, _user, weaponId)) listRow::addMask(*row.row);
    if (const auto pick = std::ranges::find(_picks, weaponId); pick != _picks.end()) {
        addBadge(*row.row, static_cast<int>(pick - _picks.begin()) + 1, whiteText(11),
                 row.iconMiddle() + kOrderOffset);
    }
    return row.row;
}

void SelectSellItem::selectRow(std::size_t row)
{
    playSound(sound::kPress);
    _touchedFirst = row == 0;
    _choice.item = _goods[row];
    if (!sellsWeapons()) return viewSellCheckPopUp();
    if (wearerOf(_user, _goods[row]) != 0) return;
    toggleSalePick(_picks, _goods[row]);
    showPicks();
}

// --- A stack

void SelectSellItem::viewSellCheckPopUp()
{
    const _ItemData& item = _master.items.find(_choice.item);
    Node& page = openPopupPage();
    addItemName(page, item, kNameHeight);
    addItemSummary(page, {item, ""}, kSummaryHeight);
    _countLabel = addLabel(page, "", yellowText(18), placeOn(page, {0.5f, kCountHeight}));
    _totalLabel = addCaptionedFigure(page, generalText("SellTotalPrice"), "",
                                     placeOn(page, kStackTotalPart), scarletText(11));
    Menu* const menu = page.add(make<Menu>(priority::kPopup - 1));
    addCountButton(*menu, page, -1, {this, [this] { sellNumDecrease(); }});
    addCountButton(*menu, page, 1, {this, [this] { sellNumIncrease(); }});
    showCount(1);
    awaitSale({this, [this] { checkRarity(); }});
}

void SelectSellItem::sellNumIncrease()
{
    if (_count < _user.items.getItemNum(_choice.item)) showCount(_count + 1);
}

void SelectSellItem::sellNumDecrease()
{
    if (_count > 1) showCount(_count - 1);
}

void SelectSellItem::showCount(int count)
{
    _count = count;
    _countLabel->setString(createNumberWithComma(_count));
    _totalLabel->setString(createNumberWithComma(saleTotal(soldItems())));
}

// --- Weapons

void SelectSellItem::addSellInfoMenu()
{
    _bar = add(
        make<PickBar>(generalText("SellNum") + "　", Call<>{this, [this] { pushClearButton(); }},
                      Call<>{this, [this] { pushOkButton(); }}, kBarFiguresX),
        PickBar::kZ);
    showPicks();
}

void SelectSellItem::showPicks()
{
    _bar->show(saleTotal(soldItems()), createSaleNumStr(_picks.size()), !_picks.empty());
    _list->reload();
}

void SelectSellItem::pushClearButton()
{
    _picks.clear();
    showPicks();
}

void SelectSellItem::pushOkButton()
{
    Node& page = openPopupPage();
    addPageText(page, popupText("TogetherSellItem"), kQuestionHeight);
    addCaptionedFigure(page, generalText("SellTotalPrice"),
                       createNumberWithComma(saleTotal(soldItems())),
                       placeOn(page, kPicksTotalPart));
    addCaptionedFigure(page, generalText("SellNum") + "　", std::to_string(_picks.size()),
                       placeOn(page, kPicksCountPart));
    awaitSale({this, [this] { checkRarity(); }});
}

// --- The sale

std::vector<SoldItem> SelectSellItem::soldItems() const
{
    const auto sold = [this](unsigned itemId, int count) {
        const _ItemData& item = _master.items.find(itemId);
        return SoldItem{item.salePrice, item.rarity, count};
    };
    if (!sellsWeapons()) return {sold(_choice.item, _count)};
    std::vector<SoldItem> items;
    for (const unsigned weaponId : _picks) {
        items.push_back(sold(_user.weapons.find(weaponId).itemId, 1));
    }
    return items;
}

void SelectSellItem::awaitSale(Call<> confirmed)
{
    awaitYesNo({.yes = std::move(confirmed), .yesButton = PopUpButton::Sale});
}

void SelectSellItem::checkRarity()
{
    isRareSale(soldItems()) ? viewRareSellWarning() : sell();
}

void SelectSellItem::viewRareSellWarning()
{
    playSound(sound::kPress);
    openRaisedMessage(popupText("SellItemRareWarning"));
    awaitSale({this, [this] { sell(); }});
}

void SelectSellItem::sell()
{
    _user.selectStampAndMail();
    connecting(this)
        .reload(_user.goldColumns)
        .then([this] { sendSale(); })
        .until([this] {
            return _requests.checkSellItemDelete() && _user.dataUpdate.check() &&
                   _user.checkStampAndMail();
        })
        .then([this] { bookSale(); });
}

void SelectSellItem::sendSale()
{
    // The server is told the gold that the player will have: no more than the limit.
    const std::int64_t room = std::int64_t{defineLimit("USER_DATA_GAME_MONEY_MAX")} - _user.me.gold;
    _proceeds = static_cast<int>(std::min(saleTotal(soldItems()), std::max<std::int64_t>(room, 0)));
    if (sellsWeapons()) {
        _user.setBuyCnt(_user.me.sellCount + static_cast<int>(_picks.size()));
        _user.charaUpdate.send({{CharaColumn::SellCount, std::to_string(_user.me.sellCount)}});
        _requests.sellItemDelete({_picks.begin(), _picks.end()});
    } else {
        _requests.sellItemDelete(_choice.item, _count);
    }
    _user.dataUpdate.send({{DataColumn::Gold, std::to_string(_user.me.gold + _proceeds)}});
}

void SelectSellItem::bookSale()
{
    addGold(_user.me, _proceeds);
    _picks.clear();
    _goods = listGoods();
    if (_goods.empty()) {
        remove(std::exchange(_list, nullptr));
        remove(std::exchange(_bar, nullptr));
        showNoItem();
    } else {
        _bar ? showPicks() : _list->reload();
    }
    showLoginStampIfDue();
}
