#include "Classes/Land/SelectScreens.h"

#include "Classes/Land/FusionRules.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Stage/FusionScenes.h"
#include "GameLibs/UserData/Rules/MonsterPower.h"
#include "engine/Log.h"

namespace {

void chooseBase(UserLand& land, unsigned uniqueId)
{
    if (std::exchange(land.fusionBase, uniqueId) != uniqueId) land.materials.clear();
}

}  // namespace

// --- SelectBase

SelectBase::SelectBase()
    : MonsterListScreen(
          {.list = ListKind::FusionBase, .headline = "SelectBase", .back = place::kCompose})
{
}

void SelectBase::viewSelectMonster(unsigned uniqueId)
{
    const _UserMonsterData& monster = _user.monsters.find(uniqueId);
    if (monster.plus >= getPlusMax(_master.monsters, monster.monsterId)) {
        playSound(sound::kPress);
        return showNotice(popupText("ComposeDisable"), {}, PopUpButton::Close, sound::kPress);
    }
    askToChoose(uniqueId, [this, uniqueId] {
        chooseBase(_user.land, uniqueId);
        openScreen(place::kCompose);
    });
}

// --- SelectCompose

SelectCompose::SelectCompose()
    : MonsterPickScreen({.list = ListKind::Materials,
                         .headline = "SelectComposeMonster",
                         .back = place::kCompose},
                        &UserLand::materials, "ComposeNum")
{
}

bool SelectCompose::isListed(const _UserMonsterData& monster) const
{
    const unsigned baseId = _user.monsters.find(_user.land.fusionBase).monsterId;
    return _master.monsters.find(monster.monsterId).rarity == _master.monsters.find(baseId).rarity;
}

bool SelectCompose::isTaken(unsigned uniqueId) const
{
    return uniqueId == _user.land.fusionBase || MonsterPickScreen::isTaken(uniqueId);
}

SelectUtil::Marks SelectCompose::marksOf(unsigned uniqueId) const
{
    SelectUtil::Marks marks = MonsterPickScreen::marksOf(uniqueId);
    if (marks.mask && !marks.selected) marks.mask = "characterIconMask.png";
    return marks;
}

std::int64_t SelectCompose::goldOfPicks() const
{
    return foreseeFusion(_user).cost;
}

void SelectCompose::pushOkButton()
{
    openScreen(place::kCompose);
}

// Keeps the picks and the list's place, as OK does.
void SelectCompose::pushReturnButton()
{
    playSound(sound::kCancel);
    pushOkButton();
}

// --- SelectEvol

SelectEvol::SelectEvol()
    : MonsterListScreen(
          {.list = ListKind::Evolution, .headline = "SelectBase", .back = place::kEvol})
{
}

void SelectEvol::init()
{
    engine::log("SelectEvol");
    MonsterListScreen::init();
    setMonsterNumFrame(*_stage, true);
    if (!listed().empty()) return;
    // A filter that hides all evolvable monsters would otherwise lock the player out of this list.
    _user.land.filterAllOFF(ListKind::Evolution);
    rebuildList();
    if (!listed().empty()) return;
    playSound(sound::kCancel);
    showNotice(popupText("EvolNotMonster"), {this, [this] { openScreen(place::kEvol); }},
               PopUpButton::Return, sound::kPress);
}

std::vector<unsigned> SelectEvol::recipesOf(const _UserMonsterData& monster) const
{
    return _master.evolutions.getEvolAfterList(monster.monsterId, _game.getSystemTime());
}

bool SelectEvol::isListed(const _UserMonsterData& monster) const
{
    return !recipesOf(monster).empty();
}

SelectUtil::Marks SelectEvol::marksOf(unsigned uniqueId) const
{
    return {.selected = MonsterListScreen::marksOf(uniqueId).selected, .steady = true};
}

void SelectEvol::viewSelectMonster(unsigned uniqueId)
{
    askToChoose(uniqueId, [this, uniqueId] {
        chooseBase(_user.land, uniqueId);
        const std::vector<unsigned> recipes = recipesOf(_user.monsters.find(uniqueId));
        if (recipes.size() != 1) return openScreen(place::kEvolBranch);
        _user.land.evolution = recipes.front();
        openScreen(place::kEvol);
    });
}

void SelectEvol::pushReturnButton()
{
    _user.land.fusionBase = 0;
    MonsterListScreen::pushReturnButton();
}

// --- SelectSpecial

SelectSpecial::SelectSpecial()
    : MonsterListScreen(
          {.list = ListKind::Specials, .headline = "SelectSpecial", .back = place::kSpecial})
{
    engine::log("SelectSpecial");
}

void SelectSpecial::viewSelectMonster(unsigned uniqueId)
{
    askToChoose(uniqueId, [this, uniqueId] {
        _user.land.newSpecial = uniqueId;
        openScreen(place::kSpecial);
    });
}

// --- SelectStyle

SelectStyle::SelectStyle()
    : MonsterListScreen(
          {.list = ListKind::Styles, .headline = "StyleChange", .back = place::kMonsterMenu})
{
}

void SelectStyle::init()
{
    MonsterListScreen::init();
    _user.pictureBook.select();
}

void SelectStyle::proc()
{
    _user.pictureBook.checkSelect();
}

// Opens the connecting popup, and returns true, while the log is on its way.
bool SelectStyle::waitsForLog()
{
    if (_user.pictureBook.checkSelect()) return false;
    connecting(this).until([this] { return _user.pictureBook.checkSelect(); });
    return true;
}

void SelectStyle::viewSelectMonster(unsigned uniqueId)
{
    if (waitsForLog()) return;
    playSound(sound::kPress);
    _user.land.selectedUniqueId = uniqueId;
    behindCurtain([this] { openScreen(place::kStyleChange); });
}

void SelectStyle::openDetail(unsigned uniqueId)
{
    if (!waitsForLog()) MonsterListScreen::openDetail(uniqueId);
}

void SelectStyle::pushReturnButton()
{
    returnBehindCurtain(place::kMonsterMenu);
}
