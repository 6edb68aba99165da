#include "Classes/Land/MonsterListScreen.h"

#include <algorithm>

#include "Classes/Land/MonsterOrder.h"
#include "GameLibs/Common/SortMenu.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/Questions.h"

using namespace engine;

namespace {

constexpr std::size_t kGridColumns = 5;
constexpr int kGridHoldFrames = 13;
constexpr float kGridMargin = 10;  // left of the first icon
constexpr float kIconGap = 8;

std::size_t boxLimit(const UserData& user)
{
    return static_cast<std::size_t>(std::max(user.extensionValue(ExtensionKind::MonsterBox), 0));
}

}  // namespace

void MonsterListScreen::init()
{
    _stage->addHeadline(generalText(_setup.headline));
    rebuildList(_setup.listedRows == ListedRows::AtFirst);
    addGrid();

    const auto closed = [this](bool) {
        sortMenuClosed();
        rebuildList(_setup.listedRows == ListedRows::AfterSorting);
    };
    addSortBalloon(*this, {.list = _setup.list, .closed = {this, closed}, .canOpen = [this] {
                               return !isBusy();
                           }});
    const auto back = [this] {
        if (!isBusy()) pushReturnButton();
    };
    addReturnButton({this, back});
}

void MonsterListScreen::addGrid()
{
    const auto tap = [this](std::size_t position) {
        if (!isBusy()) viewSelectMonster(_listed[position]);
    };
    const auto hold = [this](std::size_t position) {
        if (!isBusy() && position < _listed.size()) openDetail(_listed[position]);
    };
    _grid = add(RowList::create(
        this, {.count = [this] { return _slots; },
               .create = [this](std::size_t position) { return createSlot(position); },
               .chosen = tap,
               .isEnabled = [this](std::size_t position) { return position < _listed.size(); },
               .held = hold,
               .holdFrames = kGridHoldFrames,
               .columns = kGridColumns,
               .space = _setup.space,
               .align = RowList::Align::Top}));
    takeOverGrid();
    showMonsters();
}

// Where the list was left there may be nothing but empty slots now: monsters have been sold or
// fused, or the filter hides them.
void MonsterListScreen::showMonsters()
{
    const std::size_t rows = (_listed.size() + kGridColumns - 1) / kGridColumns;
    const float end = static_cast<float>(rows) * RowList::kRowHeight;
    if (_grid->depth() >= end) _grid->setDepth(end - _grid->size().height);
}

void MonsterListScreen::rebuildList(bool countsListed)
{
    _listed = SelectUtil::sortMonster(_user, _user.land.view(_setup.list), _setup.first);
    std::erase_if(_listed, [this](unsigned id) { return !isListed(_user.monsters.find(id)); });

    // The room that is left in the box shows as empty slots.
    const std::size_t monsters = countsListed ? _listed.size() : _user.monsters.records().size();
    const std::size_t rows =
        std::max((monsters + kGridColumns - 1) / kGridColumns, boxLimit(_user) / kGridColumns);
    _slots = rows * kGridColumns;
    if (!_grid) return;
    _grid->reload();
    showMonsters();
}

// The icon stands on its row's lower edge; its place counts from the middle of its touch zone.
Ref<Node> MonsterListScreen::createSlot(std::size_t position) const
{
    const Ref<Node> icon = createIcon(position);
    const auto [width, height] = icon->size();
    const auto column = static_cast<float>(position % kGridColumns);
    const float zoneMiddle = (column + 0.5f) * _setup.space.width / kGridColumns;
    icon->setPosition(kGridMargin + width / 2 + (width + kIconGap) * column - zoneMiddle,
                      (height - RowList::kRowHeight) / 2);
    return icon;
}

Ref<Node> MonsterListScreen::createIcon(std::size_t position) const
{
    if (position >= _listed.size()) return SelectUtil::createEmptyIcon(position > boxLimit(_user));
    const unsigned uniqueId = _listed[position];
    return SelectUtil::iconPut(uniqueId, _user.land.view(_setup.list).sort, marksOf(uniqueId));
}

SelectUtil::Marks MonsterListScreen::marksOf(unsigned uniqueId) const
{
    return {.selected = isPartyMember(_user.parties.data(), PartyScope::Selected, uniqueId)};
}

void MonsterListScreen::openDetail(unsigned uniqueId)
{
    playSound(sound::kPress);
    _user.land.selectedUniqueId = uniqueId;
    openScreen(place::kMonsterDetail);
}

void MonsterListScreen::viewMonsterDetailPopup(unsigned uniqueId)
{
    playSound(sound::kPress);
    SelectUtil::viewMonsterDetailPopup(uniqueId,
                                       {this, [this, uniqueId] { openDetail(uniqueId); }});
}

void MonsterListScreen::askToChoose(unsigned uniqueId, std::function<void()> decided)
{
    viewMonsterDetailPopup(uniqueId);
    awaitYesNo({.yes = {this, std::move(decided)}});
}
