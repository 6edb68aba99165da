#include "Classes/Land/HaveItem.h"

#include <algorithm>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ItemDetail.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/ItemRows.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/Headline.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using StatusUtil::HaveItemData;

namespace {

constexpr float kTouchedRowScale = 1.1f;
constexpr float kBelowHeader = 30;         // the middle of the sort button, and of a headline
constexpr float kSortButtonInset = 0.56f;  // from the right edge, in widths of the button
constexpr IconButton::Layout kKindButtonLayout{.iconX = 0.17f, .captionShift = 20};

// On a row
constexpr float kIconLeft = 15;
constexpr float kStarsPart = 0.8f;  // of its width
constexpr float kStarsShift = 2;    // points to the left

Ref<Node> createRow(const _ItemData& item, const HaveItemData& entry)
{
    const auto [row, icon, stars] = createItemRow(
        item, item.hasPower() ? createPlusNumStr(entry.count) : createNumStr(entry.count));
    icon->setPosition(kIconLeft, icon->position().y);
    stars->setPosition(row->size().width * kStarsPart - kStarsShift, stars->position().y);
    return row;
}

}  // namespace

ScreenTable haveItemScreens()
{
    return {
        {place::kStatusItemType, createScreen<HaveItemType>},
        {place::kStatusItemList, createScreen<HaveItemList>},
        {place::kStatusItemDetail, createScreen<HaveItemDetail>},
    };
}

const HaveItemScreen::Places& HaveItemScreen::places() const
{
    using namespace place;
    static constexpr Places kInLand{kLandMenu, kHaveItemType, kHaveItemList, kHaveItemDetail};
    static constexpr Places kInStatus{kStatusMenu, kStatusItemType, kStatusItemList,
                                      kStatusItemDetail};
    return ownPlace().scene == area::kLand ? kInLand : kInStatus;
}

void HaveItemScreen::addHeadline(const std::string& text)
{
    if (_stage) return _stage->addHeadline(text);
    addAt(*this, Headline::create(text),
          {size().width / 2, size().height - kHeaderHeight - kBelowHeader});
}

// --- The kinds

void HaveItemType::init()
{
    addHeadline(generalText("HaveItem"));
    addReturnButton(places().menu);
    addItemKindMenu(*this, kKindButtonLayout, [this](int kind) { pushButtonUtil(kind); });
}

void HaveItemType::pushButtonUtil(int kind)
{
    playSound(sound::kPress);
    _user.land.itemKind = kind;
    openScreen(places().list);
}

// --- The list

void HaveItemList::init()
{
    addHeadline(itemKindName(_user.land.itemKind));
    addReturnButton(places().type);
    _all = StatusUtil::makeHaveItem(_user);
    for (std::size_t i = 0; i < _all.size(); ++i) {
        if (_all[i].itemKind == _user.land.itemKind) _shown.push_back(i);
    }
    if (_shown.empty()) {
        const Rect space = listSpace();
        return addEmptyListPanel(*this, {space.width / 2, space.y + space.height / 2});
    }
    std::ranges::stable_sort(_shown, {}, [this](std::size_t index) {
        return std::pair{_all[index].rarity, _all[index].itemId};
    });
    const auto create = [this](std::size_t row) {
        const HaveItemData& entry = _all[_shown[row]];
        return createRow(_master.items.find(entry.itemId), entry);
    };
    _list = add(RowList::create(this, {.count = [this] { return _shown.size(); },
                                       .create = create,
                                       .chosen = [this](std::size_t row) { choose(row); }}));
    _list->setTouchedScale(kTouchedRowScale);
    scrollTakeOver(_list);
    setupSortButton();
}

void HaveItemList::setupSortButton()
{
    constexpr const char* kOrders[] = {"sortButtonAsc", "sortButtonDesc"};
    _sortButton = addSwitch(*add(make<Menu>()), kOrders, {});
    _sortButton->setPress({this, [this] { pushSortButton(); }});
    _sortButton->setPosition(size().width - kSortButtonInset * _sortButton->size().width,
                             size().height - kHeaderHeight - kBelowHeader);
}

void HaveItemList::pushSortButton()
{
    playSound(sound::kPress);
    std::ranges::reverse(_shown);
    _list->reload();
}

void HaveItemList::choose(std::size_t row)
{
    playSound(sound::kPress);
    _user.land.itemIndex = _shown[row];
    // The list comes back in ascending order, where this offset would mean other rows.
    if (_sortButton->index() != 0) _list->scrollToTop();
    openScreen(places().detail);
}

// --- The details

void HaveItemDetail::init()
{
    const std::vector<HaveItemData> all = StatusUtil::makeHaveItem(_user);
    const std::size_t index = _user.land.itemIndex;
    if (index >= all.size()) return openScreen(places().type);
    const _ItemData& item = _master.items.find(all[index].itemId);
    addHeadline(item.name);
    addReturnButton(places().list);

    const _CommandData& command = _master.commands.find(static_cast<unsigned>(item.commandId));
    add(RowList::createPane(createItemDetailSprite(item, all[index].atk, all[index].def, command),
                            RowList::Align::ExactMiddle));
}
