#include "Classes/Adventure/Departure/StartCheck.h"

#include <algorithm>

#include "Classes/Adventure/Departure/BattleItemButtons.h"
#include "Classes/Adventure/Departure/DepartureScenes.h"
#include "Classes/Adventure/Departure/PartyView.h"
#include "Classes/Adventure/Departure/StartRules.h"
#include "GameLibs/Common/AdventureUtility.h"
#include "GameLibs/Common/BattleItem.h"
#include "GameLibs/Common/PartyList.h"
#include "GameLibs/Common/PartyStatusPopup.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ReturnButton.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// The party's panel and the Leave button share the space between footer and stage.
constexpr float kPanelHeight = 176;
constexpr float kLeaveHeight = 56;
constexpr Vec kItemsPlace{20, -70};  // from the window's upper left corner

// The event's boost, on the stage.
constexpr Vec kBoostPlace{-148, -69};
constexpr int kBoostZ = 85;
constexpr TextStyle kBoostStyle{11, {235, 140, 50}};
constexpr Vec kBoostCaptionPlace{50, 27};
constexpr Vec kBoostPlusPlace{32, 12};
constexpr Vec kBoostNumberEnd{60, 12};

// In the popups, from the frame's middle.
constexpr float kThreeButtonLift = 50;
constexpr float kIconDistance = 52;
constexpr std::size_t kMostRefusedShown = 4;
constexpr std::size_t kManyWanted = 10;  // monsters of a quest: their rows hold 4 icons, not 3
constexpr Vec kRestrictTextPlace{0, 52};
constexpr float kRestrictIconsY = -18;
constexpr Vec kOthersPlace{102, -60};
constexpr float kLargePopupLift = 50;
constexpr Vec kLargeTextPlace{0, 112};
constexpr float kLargeIconsY = -30;
constexpr float kLargeIconsHeight = 208;

constexpr float kWalkOffSeconds = 3;

// The gap above the panel, between panel and Leave button, and below the button, in points.
float panelGap()
{
    return (stageBottom() - kFooterHeight - kPanelHeight - kLeaveHeight) / 3;
}

// The icons in centred rows, around the node's position.
Ref<Node> createIconRows(const std::vector<RestrictData>& monsters, std::size_t perRow,
                         float mostHeight)
{
    const auto grid = make<Node>();
    const auto middle = [](std::size_t index, std::size_t count) {
        return (static_cast<float>(index) - static_cast<float>(count - 1) / 2) * kIconDistance;
    };
    const std::size_t rows = (monsters.size() + perRow - 1) / perRow;
    for (std::size_t i = 0; i < monsters.size(); ++i) {
        const _CharacterData& kind = MasterData::getInstance().monsters.find(monsters[i].monsterId);
        addAt(*grid, createIcon(kind, monsters[i].styleId),
              {middle(i % perRow, std::min(perRow, monsters.size())), -middle(i / perRow, rows)});
    }
    grid->setScale(std::min(1.0f, mostHeight / (static_cast<float>(rows) * kIconDistance)));
    return grid;
}

CommonPopUp& openQuestion(const char* textKey, Vec textPlace = {})
{
    playSound(sound::kPress);
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createMessage(popupText(textKey), {}, whiteText(11), textPlace);
    return popup;
}

}  // namespace

void StartCheck::init()
{
    using namespace AdventureUtility;
    const _AreaData& area = chosenArea(_user);
    if (const TypePowerUp* const bonus =
            findTypeBonus(_game.settings.typePowerUp, area.id, _game.getSystemTime()))
        _powerUp = *bonus;

    _stage->resetBg({_run.eventDungeonFlag ? kEventBackground : kPreparationBackground});
    _stage->addHeadline(generalText("StartCheck"));
    _user.parties.emptyLostPlaces();  // so that the check asks about them
    if (std::exchange(_run.partyChange, false) || cameFrom() != place::kGuestList)
        showPartyAndHero(*_stage);
    welcomeGuest(*_stage, _user);
    addBoostFrame();
    createMemberRestrictView(*this, area);

    receiveTouches(priority::kScreen, true);
    _slots = add(make<PartySlots>(
        Call<PartySlots::Slot>{this, [this](PartySlots::Slot slot) { chooseMember(slot); }},
        Call<unsigned>{this, [this](unsigned uniqueId) { showMember(uniqueId); }}));
    partyViewInit();
    _leaveButton = addButton(*add(make<Menu>()), {picture::kRow, generalText("Leave")},
                             {size().width / 2, kFooterHeight + panelGap() + kLeaveHeight / 2},
                             {this, [this] { pushDecision(); }});
    _listButton = addPartyListButton(*this, *_stage,
                                     {.chosen = {this, [this] { partyViewInit(); }},
                                      .power = powerQuery(),
                                      .marksTopLevel = true,
                                      .canOpen = [this] { return isIdle(); }});
    _items = add(make<BattleItemButtons>());
    _items->viewActiveButton(Vec{0, size().height} + kItemsPlace);
    _returnButton = addReturnButton(place::kGuestList);
}

void StartCheck::proc()
{
    if (_departure == Departure::Confirmed && CommonPopUp::getInstance().isClosed())
        toDungeonEntry();
}

// A touch cuts the departure short.
bool StartCheck::touchBegan(const Touch&)
{
    if (_departure == Departure::UnderWay) toDungeonEntrySender();
    return true;
}

// --- The party

void StartCheck::addBoostFrame()
{
    if (!_run.eventDungeonFlag || _game.events.getEventData(_run.selectAreaId).boosts.empty())
        return;
    Sprite* const frame = untilLeft(
        addPicture(*_stage, "eventBoostFrame.png", kBoostPlace, pivot::kBottomLeft, kBoostZ));
    addLabel(*frame, generalText("EventBoost"), kBoostStyle, kBoostCaptionPlace);
    addLabel(*frame, "+", yellowText(11), kBoostPlusPlace);
    addLabel(*frame, generalText("NumUnit"), whiteText(11), kBoostNumberEnd, pivot::kLeft);
    _boost = addNumber(*frame, 0, yellowText(11), kBoostNumberEnd, pivot::kRight);
}

void StartCheck::partyViewInit()
{
    const auto pushStatus = [this] {
        if (isIdle()) viewPartyStatusPopup(true, powerQuery().powerUp);
    };
    if (_partyView) _partyView->removeFromParent();
    _partyView =
        addAt(*this,
              offersSubParty(_user) ? createTwoPartyView(_user, *_slots, {this, pushStatus})
                                    : createOnePartyView(_user, *_slots, powerQuery()),
              {size().width / 2, stageBottom() - panelGap() - kPanelHeight / 2});
    if (_boost) _boost->setNumber(eventBoost(_user, _game.events.getEventData(_run.selectAreaId)));
}

PartyPowerQuery StartCheck::powerQuery() const
{
    return {.guest = true, .powerUp = _powerUp ? &*_powerUp : nullptr};
}

void StartCheck::chooseMember(PartySlots::Slot slot)
{
    if (!_user.tutorial.isDone() || !goToLand(place::kSelectParty)) return;
    _user.land.partyPlace = slot.index;
    _user.land.partySecondRow = slot.isSub;
}

void StartCheck::showMember(unsigned uniqueId)
{
    if (goToLand(place::kMonsterDetail)) _user.land.selectedUniqueId = uniqueId;
}

// Opens a party screen of the land, which leads back here. Returns false when the player is leaving
// already.
bool StartCheck::goToLand(Place screen)
{
    if (!isIdle() || !_game.requestScene(screen)) return false;
    _run.partyChange = true;
    _stage->removeCharacter(kGuestSlot);
    return true;
}

// --- The checks before leaving

void StartCheck::pushDecision()
{
    if (!isIdle()) return;
    const StartVerdict verdict = checkStart(_user, _game.getSystemTime());
    _run.useSubParty = verdict.useSubParty;
    switch (verdict.obstacle) {
        case StartVerdict::QuestMemberMissing:
            return viewRestrictPopUpMonstersQuest(verdict.monsters);
        case StartVerdict::MemberRestricted:
            return viewRestrictPopUp(verdict.monsters);
        case StartVerdict::AreaTimeUp:
            return viewItemEffectTimeup();
        case StartVerdict::NoSubLeader:
            return viewNoneSubLeaderPopUp();
        case StartVerdict::EmptyMainSlot:
            return viewPartySpacePopUp();
        case StartVerdict::EmptySubSlot:
            return viewSubPartySpacePopUp();
        case StartVerdict::None:
            return toDungeonEntry();
    }
}

void StartCheck::viewPartySpacePopUp()
{
    const bool asksAgain = !_run.monstersQuestFlag &&
                           _master.dungeons.find(_run.selectDungeonId).twoParties &&
                           hasEmptySlot(_user.parties.data().row(true));
    openQuestion("StartCheck");
    awaitAnswer({asksAgain ? PopUpButton::Next : PopUpButton::Leave, PopUpButton::Cancel});
}

void StartCheck::viewSubPartySpacePopUp()
{
    openQuestion("SubMemberRemainder");
    awaitAnswer({PopUpButton::Leave, PopUpButton::Cancel});
}

void StartCheck::viewNoneSubLeaderPopUp()
{
    openQuestion("SubLeaderAbsence").liftFrame(kThreeButtonLift);
    awaitAnswer({PopUpButton::Leave, PopUpButton::PartyOrganization, PopUpButton::Cancel});
}

void StartCheck::viewRestrictPopUp(const std::vector<RestrictData>& members)
{
    CommonPopUp& popup = openQuestion("MemberRestrict", kRestrictTextPlace);
    std::vector<RestrictData> shown = members;
    shown.resize(std::min(members.size(), kMostRefusedShown));
    popup.addChildEx(createIconRows(shown, kMostRefusedShown, kIconDistance), {0, kRestrictIconsY});
    if (const std::size_t others = members.size() - shown.size()) {
        const auto label = ExLabel::create(CPPMyStd::strReplace(generalText("ShortageOtherMonster"),
                                                                "%num%", std::to_string(others)),
                                           whiteText(11));
        label->setAnchor(pivot::kRight);
        popup.addChildEx(label, kOthersPlace);
    }
    awaitAnswer({PopUpButton::PartyOrganization, PopUpButton::Return});
}

void StartCheck::viewRestrictPopUpMonstersQuest(const std::vector<RestrictData>& wanted)
{
    constexpr const char* kText = "MemberRestrictMonstersQuest";
    const std::size_t perRow = wanted.size() < kManyWanted ? 3 : 4;
    const std::vector buttons{PopUpButton::PartyOrganization, PopUpButton::Return};
    if (wanted.size() < perRow) {
        openQuestion(kText, kRestrictTextPlace)
            .addChildEx(createIconRows(wanted, perRow, kIconDistance), {0, kRestrictIconsY});
        return awaitAnswer(buttons);
    }
    playSound(sound::kPress);
    CommonPopUp& popup = openPopupWith(createPicture("popupBg2.png"));
    popup.addChildEx(ExLabel::createWithStyle(popupText(kText), whiteText(14)), kLargeTextPlace);
    popup.addChildEx(createIconRows(wanted, perRow, kLargeIconsHeight), {0, kLargeIconsY});
    popup.liftFrame(kLargePopupLift);
    awaitAnswer(buttons, {0, -kLargePopupLift});
}

void StartCheck::viewItemEffectTimeup()
{
    openQuestion("AdventureItemEffectTimeUp");
    awaitClose({this, [this] { openScreen(place::kDungeonSelect); }}, PopUpButton::Return);
}

void StartCheck::awaitAnswer(const std::vector<PopUpButton>& buttons, Vec offset)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createButtonPos(offset, buttons);
    popup.onPress({this, [this](PopUpButton pressed) { answer(pressed); }});
}

void StartCheck::answer(PopUpButton pressed)
{
    if (pressed == PopUpButton::Leave) {
        playSound(sound::kConfirm);
        _departure = Departure::Confirmed;
    } else if (pressed == PopUpButton::Next) {
        viewSubPartySpacePopUp();
    } else if (pressed == PopUpButton::PartyOrganization) {
        goToLand(place::kEditParty);
    } else {
        playSound(sound::kCancel);
    }
}

// --- The departure

void StartCheck::toDungeonEntry()
{
    playSound(sound::kDeparture);
    _departure = Departure::UnderWay;
    BattleItem::getInstance().battleItemEffectConfirmed(_items->chosenItems());
    _items->setEnabled(false);
    _leaveButton->setEnabled(false);
    _listButton->setEnabled(false);
    std::exchange(_returnButton, nullptr)->removeFromParent();
    _game.lockFooter(this);

    // The header shows the cost at once. DungeonEntry replaces the points by the server's.
    addActpt(_user.me, -AdventureUtility::runCost(_user), _game.getSystemTime());
    walkOff(*_stage);
    run(sequence(wait(kWalkOffSeconds), call(this, [this] { toDungeonEntrySender(); })));
}

void StartCheck::toDungeonEntrySender()
{
    _stage->removeHeadLine();
    openScreen(place::kDungeonEntry);
}
