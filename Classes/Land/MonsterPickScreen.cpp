#include "Classes/Land/MonsterPickScreen.h"

#include <algorithm>

#include "GameLibs/Common/PickBar.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"

using namespace engine;

MonsterPickScreen::MonsterPickScreen(Setup setup, std::vector<unsigned> UserLand::* picks,
                                     const char* countCaption)
    : MonsterListScreen({.list = setup.list,
                         .headline = setup.headline,
                         .back = setup.back,
                         .first = setup.first,
                         .listedRows = ListedRows::AfterSorting,
                         .space = PickBar::spaceAbove()}),
      _picks(_user.land.*picks),
      _countCaption(countCaption)
{
}

void MonsterPickScreen::init()
{
    // Picks of an earlier visit may have been sold, locked or put into a party since.
    std::erase_if(_picks, [this](unsigned uniqueId) { return !canPick(uniqueId); });
    MonsterListScreen::init();
    // A new choice begins at the top: another base has other materials.
    if (_picks.empty() && cameFrom() != place::kMonsterDetail) grid().scrollToTop();
    const Call<> pushClearButton{this, [this] { clearPicks(); }};
    _bar = add(make<PickBar>(generalText(_countCaption), pushClearButton,
                             Call<>{this, [this] { pushOkButton(); }}),
               PickBar::kZ);
    showPicks();
}

bool MonsterPickScreen::isTaken(unsigned uniqueId) const
{
    return isPartyMember(_user.parties.data(), PartyScope::All, uniqueId);
}

bool MonsterPickScreen::canPick(unsigned uniqueId) const
{
    const _UserMonsterData& monster = _user.monsters.find(uniqueId);
    return monster.monsterId != 0 && !monster.favorite && isListed(monster) && !isTaken(uniqueId);
}

SelectUtil::Marks MonsterPickScreen::marksOf(unsigned uniqueId) const
{
    const auto pick = std::ranges::find(_picks, uniqueId);
    const int number = pick == _picks.end() ? 0 : static_cast<int>(pick - _picks.begin()) + 1;
    return {.selected = isTaken(uniqueId),
            .mask = number > 0 || !canPick(uniqueId) ? picture::kIconMask : nullptr,
            .steadyCrown = true,
            .pickNumber = number};
}

void MonsterPickScreen::viewSelectMonster(unsigned uniqueId)
{
    if (!canPick(uniqueId)) return;
    if (std::erase(_picks, uniqueId) == 0) {
        if (_picks.size() >= kMostPicks) return;
        _picks.push_back(uniqueId);
    }
    showPicks();
    grid().reload();
}

void MonsterPickScreen::clearPicks()
{
    _picks.clear();
    showPicks();
    grid().reload();
}

void MonsterPickScreen::showPicks()
{
    _bar->show(goldOfPicks(), std::to_string(_picks.size()), !_picks.empty());
}
