#include "Classes/Land/EditParty.h"

#include "Classes/Land/LandParts.h"
#include "GameLibs/Common/PartyList.h"
#include "GameLibs/Common/PartySlots.h"
#include "GameLibs/Common/PartyStatusPopup.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Stage/PartyScenes.h"
#include "GameLibs/Widgets/RowList.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Log.h"

using namespace engine;

namespace {

// The rows of slots; distances in sizes of an icon.
constexpr float kMainRowDrop = 1.5f;  // below the panel's upper edge
constexpr float kSubRowDrop = 1.25f;  // below the panel's middle
constexpr float kLeaderX = 0.75f;

// On the panel, in points
constexpr float kLeaderGap = 8.5f;  // between the leader and the members
constexpr float kMemberGap = 0.5f;
constexpr Vec kRibbonOffset{-24, 40};  // its left end, from the row's first icon
constexpr Vec kNumberPlace{266, 196};
constexpr Vec kStatusPlace{266, 100};

constexpr float kQuestionLift = 80;  // makes room for three buttons

}  // namespace

void EditParty::init()
{
    _stage->addHeadline(generalText("PartyOrganization"));
    if (cameFrom() == ownPlace())
        addPartyCharacter(*_stage, _user.adventure.adventureData.partyChange);
    _slots = add(make<PartySlots>(
        Call<PartySlots::Slot>{this, [this](PartySlots::Slot slot) { chooseSlot(slot); }},
        Call<unsigned>{this, [this](unsigned uniqueId) { showMember(uniqueId); }}));
    partyViewInit();
    addStageCornerButton(*this, "landSmallButton.png", generalText("AutoOrganize"),
                         {this, [this] { pushAutoOrganizeButton(); }});
    addPartyListButton(*this, *_stage, {.chosen = {this, [this] { partyViewInit(); }}});
    addReturnButton({this, [this] { pushReturnButton(); }});
}

void EditParty::partyViewInit()
{
    if (_panel) _panel->removeFromParent();
    const Rect space = listSpace();
    _panel = addPicture(*this, "partyMemberBg.png", {space.width / 2, space.y + space.height / 2});
    addRow(false);
    addRow(true);

    Menu* const menu = _panel->add(make<Menu>());
    const std::string number = std::to_string(_user.parties.data().selected + 1) + "/" +
                               std::to_string(_PartyData::kParties);
    addButton(*menu, {"cellTable.png", number, whiteText(14)}, kNumberPlace,
              {this, [this] { pushPartyNumButton(); }});
    addPartyStatusButton(*menu, kStatusPlace, {this, [] { viewPartyStatusPopup(); }});
}

void EditParty::addRow(bool isSub)
{
    const Size icon = createPicture(picture::kEmptyIcon)->size();
    const float height = _panel->size().height;
    Vec place{kLeaderX * icon.width,
              isSub ? height / 2 - kSubRowDrop * icon.height : height - kMainRowDrop * icon.height};
    addPicture(*_panel, partyRibbon(isSub), place + kRibbonOffset, pivot::kLeft);
    const _PartyData::Row& row = _user.parties.data().row(isSub);
    for (std::size_t i = 0; i < row.size(); ++i) {
        _slots->watch(*addAt(*_panel, viewIcon(row[i]), place), {static_cast<int>(i), isSub});
        place.x += icon.width + kMemberGap + (i == 0 ? kLeaderGap : 0);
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
    _user.land.selectedUniqueId = uniqueId;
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
    openRaisedMessage(popupText("AutoSelectParty"));
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.liftFrame(kQuestionLift);
    popup.createButton({PopUpButton::SortAtk, PopUpButton::SortDef, PopUpButton::Cancel});
    popup.onPress({this, [this](PopUpButton pressed) { organize(pressed); }});
}

void EditParty::organize(PopUpButton pressed)
{
    if (pressed == PopUpButton::Cancel) return;
    _user.land.organizeMode =
        pressed == PopUpButton::SortAtk ? OrganizeMode::Attack : OrganizeMode::Defence;
    _stage->sceneChange();
    openScreen(place::kOrganizeDirection);
}

void EditParty::pushReturnButton()
{
    if (returnToStartCheck()) {
        playSound(sound::kCancel);
    } else {
        returnScene(place::kMonsterMenu);
    }
}
