#include "Classes/Land/OrganizeDirection.h"

#include "Classes/Land/OrganizeRules.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Stage/FusionScenes.h"
#include "GameLibs/UserData/ColumnNumbers.h"
#include "GameLibs/UserData/Rules/PartyRules.h"
#include "engine/Log.h"

using namespace engine;

namespace {

// Where the connecting bar waits, in percent.
constexpr float kPartyMark = 33;
constexpr float kUnequipMark = 66;

}  // namespace

void OrganizeDirection::init()
{
    if (_user.land.organizeMode == OrganizeMode::None) return openScreen(place::kEditParty);
    _game.lockFooter(this);
    receiveTouches(priority::kScreen, true);
    updateRequestToParty();
    // Requests leave in order, so the leader's reply comes after those of all slots.
    connecting(this)
        .until([this] { return _user.charaUpdate.check(); }, kPartyMark)
        .then([this] { _user.monsters.removeAllWeapons(); })
        .until([this] { return _user.monsters.checkRemoveAllWeapons(); }, kUnequipMark)
        .then([this] { updateRequestToEquip(); })
        .until([this] { return _stage->curtain() == Curtain::Closed; })
        .then([this] { startMarch(); });
}

void OrganizeDirection::updateRequestToParty()
{
    const std::vector<unsigned> ranking = computeStrongestParty(_user, _user.land.organizeMode);
    const _PartyData filled = fillSelectedParty(_user.parties.data(), ranking);
    for (const bool isSub : {false, true}) {
        for (int index = 0; index < _PartyData::kPlaces; ++index) {
            const unsigned content = filled.row(isSub)[static_cast<std::size_t>(index)];
            if (content != kLockedSlot) _user.parties.setPartyMonsterStatus(index, content, isSub);
        }
    }
    const unsigned leader = ranking.empty() ? 0 : ranking.front();
    _user.charaUpdate.send({{CharaColumn::Leader, std::to_string(leader)}});
}

void OrganizeDirection::updateRequestToEquip()
{
    _user.monsters.setWeapons(handOut(_user,
                                      partyMembers(_user.parties.data(), PartyScope::Selected),
                                      computeStrongestEquip(_user)));
}

void OrganizeDirection::startMarch()
{
    _stage->removeHeadLine();
    removeMonsterNumFrame(*_stage);
    _stage->removeCharacter(kEverybody);
    log("setSceneChangeFlg");
    _stage->sceneChangeStartClose();
    _march = BaseDirection::create(*_stage, CPPMyStd::randInt(0, 2));
}

void OrganizeDirection::proc()
{
    if (!_march) return;
    _march->proc();
    if (!_march->checkEnded()) return;
    _march = nullptr;
    openRaisedMessage(popupText("AutoSelectPartyFinish"));
    awaitClose({this, [this] { openScreen(place::kEditParty); }}, PopUpButton::Return, kNoSound);
}

void OrganizeDirection::touchEnded(const Touch&)
{
    if (_march) _march->skip();
}
