#include "Classes/Land/EditParty.h"

#include "Classes/Land/PartyScreens.h"
#include "GameLibs/Common/PartyList.h"
#include "GameLibs/Common/PartyStatusPopup.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/Widgets/ReturnButton.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Log.h"

using namespace engine;

namespace {

// On the panel, from its lower left corner.
constexpr float kMainRowY = 148;
constexpr float kSubRowY = 52;
constexpr float kSlotX[] = {40, 104, 156, 208};
constexpr Vec kRibbonOffset{-24, 40};  // its left end, from the row's first icon
constexpr Vec kNumberPlace{266, 196};
constexpr Vec kStatusPlace{266, 100};

constexpr float kQuestionLift = 80;  // makes room for three buttons

}  // namespace

void EditParty::init()
{
    _stage->addHeadline(generalText("PartyOrganization"));
    if (cameFrom() == ownPlace())
        receiveParty(*_stage, _user.adventure.adventureData.partyChange != 0);
    _slots = add(make<PartySlots>(
        Call<PartySlots::Slot>{this, [this](PartySlots::Slot slot) { chooseSlot(slot); }},
        Call<unsigned>{this, [this](unsigned uniqueId) { showMember(uniqueId); }}));
    partyViewInit();
    addStageCornerButton(*this, "landSmallButton.png", generalText("AutoOrganize"),
                         {this, [this] { pushAutoOrganizeButton(); }});
    addPartyListButton(*this, *_stage, {.chosen = {this, [this] { partyViewInit(); }}});
    add(ReturnButton::create({this, [this] { pushReturnButton(); }}));
}

void EditParty::partyViewInit()
{
    if (_panel) _panel->removeFromParent();
    const Rect space = listSpace();
    _panel = addPicture(*this, "partyMemberBg.png", {space.width / 2, space.y + space.height / 2});
    addRow(false, kMainRowY);
    addRow(true, kSubRowY);

    Menu* const menu = _panel->add(make<Menu>());
    const std::string number = std::to_string(_user.parties.data().selected + 1) + "/" +
                               std::to_string(_PartyData::kParties);
    addButton(*menu, {"cellTable.png", number, whiteText(14)}, kNumberPlace,
              {this, [this] { pushPartyNumButton(); }});
    addPartyStatusButton(*menu, kStatusPlace, {this, [] { viewPartyStatusPopup(); }});
}

void EditParty::addRow(bool isSub, float y)
{
    addPicture(*_panel, isSub ? "partySubPartyRibbon.png" : "partyMainPartyRibbon.png",
               Vec{kSlotX[0], y} + kRibbonOffset, pivot::kLeft);
    const _PartyData::Row& row = _user.parties.data().row(isSub);
    for (std::size_t i = 0; i < row.size(); ++i) {
        _slots->watch(*addAt(*_panel, createPartyIcon(row[i]), {kSlotX[i], y}),
                      {static_cast<int>(i), isSub});
    }
}

void EditParty::chooseSlot(PartySlots::Slot slot)
{
    log("_iconTouchNum:%d", slot.index);
    playSound(sound::kPress);
    _user.land.partyPlace = slot.index;
    _user.land.partySecondRow = slot.isSub;
    openScreen(place::kSelectParty);
}

void EditParty::showMember(unsigned uniqueId)
{
    _user.land.detail = uniqueId;
    _user.land.detailFromParty = true;
    openScreen(place::kMonsterDetail);
}

void EditParty::pushPartyNumButton()
{
    playSound(sound::kPress);
    selectParty(*_stage, (_user.parties.data().selected + 1) % _PartyData::kParties);
    partyViewInit();
}

void EditParty::pushAutoOrganizeButton()
{
    playSound(sound::kPress);
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createMessage(popupText("AutoSelectParty"), {});
    popup.liftFrame(kQuestionLift);
    popup.createButton({PopUpButton::SortAtk, PopUpButton::SortDef, PopUpButton::Cancel});
    popup.onPress({this, [this](PopUpButton pressed) {
                       if (pressed == PopUpButton::Cancel) return playSound(sound::kCancel);
                       playSound(sound::kConfirm);
                       _visit.organizeMode = pressed == PopUpButton::SortAtk
                                                 ? OrganizeMode::Attack
                                                 : OrganizeMode::Defence;
                       _stage->sceneChange();
                       openScreen(place::kOrganizeDirection);
                   }});
}

void EditParty::pushReturnButton()
{
    if (returnToStartCheck()) {
        playSound(sound::kCancel);
    } else {
        returnScene(place::kMonsterMenu);
    }
}
