#include "Classes/Land/SelectEquip.h"

#include "Classes/Land/LandParts.h"
#include "Classes/Land/OrganizeRules.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Stage/PartyScenes.h"

using namespace engine;

namespace {

constexpr int kRunsPastInTen = 2;  // the chance of the scene's second ending

}  // namespace

SelectEquip::SelectEquip()
    : MonsterListScreen(
          {.list = ListKind::Equipment, .headline = "EquipmentChange", .back = place::kMonsterMenu})
{
}

void SelectEquip::init()
{
    MonsterListScreen::init();
    addStageCornerButton(*this, "landSmallButton.png", generalText("StrongestEquip"),
                         {this, [this] { pushStrongestButton(); }});
    receiveTouches(priority::kScreen, false);
}

void SelectEquip::pushStrongestButton()
{
    if (_isEquipping) return;
    playSound(sound::kPress);
    CPPMyStd::randInt();  // the first draw is discarded
    const bool runsPast = CPPMyStd::randInt(0, 9) < kRunsPastInTen;
    openRaisedMessage(popupText("AutoSelectEquip"));
    awaitYesNo({.yes = {this, [this, runsPast] { unequipAll(runsPast); }}});
}

void SelectEquip::unequipAll(bool runsPast)
{
    setEquipping(true);
    _user.monsters.removeAllWeapons();
    _stage->sceneChange();
    connecting(this)
        .until([this] {
            return _user.monsters.checkRemoveAllWeapons() && _stage->curtain() == Curtain::Closed;
        })
        .then([this, runsPast] {
            _scene.emplace(*_stage, setStrongest(), runsPast);
            _stage->sceneChangeStartClose();
        });
}

unsigned SelectEquip::setStrongest()
{
    const EquipmentRanking ranking = rankByTotalPower(_user);
    _user.monsters.setWeapons(handOut(_user, membersBeforeGap(_user.parties.data()), ranking));
    grid().reload();
    if (ranking.weapons.empty()) return 0;
    return _master.items.find(_user.weapons.find(ranking.weapons.front()).itemId).image;
}

void SelectEquip::proc()
{
    if (_scene && !_scene->animationProc()) finishScene();
}

bool SelectEquip::touchBegan(const Touch&)
{
    if (!_scene) return false;
    _scene->skip();
    finishScene();
    return false;
}

void SelectEquip::finishScene()
{
    _scene.reset();
    const auto closed = [this] {
        setEquipping(false);
        randomHaveCharaAdd(*_stage, true);
    };
    showNotice(popupText("AutoSelectEquipFinish"), {this, closed}, PopUpButton::Return,
               sound::kPress);
}

void SelectEquip::setEquipping(bool isEquipping)
{
    _isEquipping = isEquipping;
    isEquipping ? _game.lockFooter(this) : _game.unlockFooter(this);
    grid().setTakesTouches(!isEquipping);
}
