#include "Classes/Land/MonsterListScreen.h"

#include <algorithm>

#include "Classes/Land/MonsterOrder.h"
#include "GameLibs/Common/SortMenu.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Widgets/ReturnButton.h"

using namespace engine;

namespace {

constexpr std::size_t kGridColumns = 5;
constexpr int kGridHoldFrames = 13;
constexpr int kGridReturnButtonZ = 10;

std::size_t boxLimit(const UserData& user)
{
    return static_cast<std::size_t>(std::max(user.extensionValue(ExtensionKind::MonsterBox), 0));
}

}  // namespace

void MonsterListScreen::init()
{
    _stage->addHeadline(generalText(_setup.headline));
    rebuildList(_setup.listedRows == ListedRows::AtFirst);
    _grid = add(RowList::create(
        this, {.count = [this] { return _slots; },
               .create = [this](std::size_t position) { return createSlot(position); },
               .chosen =
                   [this](std::size_t position) {
                       if (takesInput()) viewSelectMonster(_listed[position]);
                   },
               .isEnabled = [this](std::size_t position) { return position < _listed.size(); },
               .held =
                   [this](std::size_t position) {
                       if (takesInput() && position < _listed.size()) openDetail(_listed[position]);
                   },
               .holdFrames = kGridHoldFrames,
               .columns = kGridColumns,
               .space = _setup.space,
               .align = RowList::Align::Top}));
    scrollTakeOver(_grid);
    if (!_setup.keepsOffset && cameFrom() != place::kMonsterDetail)
        _grid->setOffset(_grid->minOffset());

    addSortBalloon(*this,
                   {.list = _setup.list,
                    .closed = {this,
                               [this](bool) {
                                   sortMenuClosed();
                                   rebuildList(_setup.listedRows == ListedRows::AfterSorting);
                               }},
                    .canOpen = [this] { return takesInput(); }});
    add(ReturnButton::create({this,
                              [this] {
                                  if (takesInput()) pushReturnButton();
                              }}),
        kGridReturnButtonZ);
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
    // Offsets count from the last row; the view stays where it is as seen from the first.
    const float scrolled = _grid->offset() - _grid->minOffset();
    _grid->reload();
    _grid->setOffset(std::min(_grid->minOffset() + scrolled, _grid->maxOffset()));
}

Ref<Node> MonsterListScreen::createSlot(std::size_t position) const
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
    _user.land.detail = uniqueId;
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
