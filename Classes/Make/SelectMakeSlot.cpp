#include "Classes/Make/SelectMakeSlot.h"

#include "Classes/Make/FinishPage.h"
#include "Classes/Make/MakePages.h"
#include "GameLibs/Common/PanelBoard.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sound.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/ItemPictures.h"
#include "GameLibs/Pictures/ListRows.h"
#include "GameLibs/Pictures/Stars.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Records/TutorialData.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

// On a row.
constexpr Vec kStatePlace{12, 44};
constexpr Vec kTimePlace{234, 44};
constexpr Vec kStarsPlace{234, 16};
constexpr Vec kLockPart{0.75f, 0.5f};
constexpr float kNameWidth = 160;
constexpr TextStyle kFinishedText{11, {240, 145, 48}};

constexpr std::size_t kBonusField = 2;  // "attack@defence@inherited attack@inherited defence"

Ref<Sprite> createUnusedRow(bool isLocked)
{
    const Ref<Sprite> row =
        listRow::create(picture::kRow, generalText(isLocked ? "UnLock" : "CreationEnabled"));
    if (isLocked) {
        listRow::addMask(*row);
        addPicture(*row, "lock.png", placeOn(*row, kLockPart));
    }
    return row;
}

// Asks for the product of a slot, counted from 1.
Request requestMakeFinich(int slotNumber)
{
    return {.path = "/user_make/get_slot.php",
            .tag = "MaterialFinish",
            .reply = Content::none(),
            .fields = "&slot_id=" + std::to_string(slotNumber),
            .pays = true};
}

}  // namespace

void SelectMakeSlot::init()
{
    greet(generalText("Forge"));
    addWayBack(place::kMakeMain);
    _countdowns.resize(_user.make.slots().size());
    _list = add(RowList::create(this, {.count = [this] { return _countdowns.size(); },
                                       .create = [this](std::size_t row) { return createRow(row); },
                                       .chosen = [this](std::size_t row) { selectSlot(row); },
                                       .align = RowList::Align::ExactMiddle}));
    scrollTakeOver(_list);
    receiveTouches(priority::kScreen, false);
}

// --- The list

Ref<Node> SelectMakeSlot::createRow(std::size_t index)
{
    const _MakeSlotData& slot = _user.make.slots()[index];
    const std::time_t now = _game.getSystemTime();
    const SlotState state = slotState(slot, now);
    _countdowns[index] = {};
    if (slot.recipeId <= 0) return createUnusedRow(state == SlotState::Locked);

    const bool isMaking = state == SlotState::Making;
    const Ref<Sprite> row = createPicture(isMaking ? "cellBg4.png" : "cellBg3.png");
    const _BlendData& recipe = _master.blends.find(static_cast<unsigned>(slot.recipeId));
    LayoutUtility::fitWidth(
        *addAt(*row, createItemNameLabel(_master.items.find(recipe.productId)), middleOf(*row)),
        kNameWidth);
    addLabel(*row, createRarityStar(recipe.rarity), yellowText(11), kStarsPlace, pivot::kLeft);
    if (isMaking) {
        addLabel(*row, generalText("Making"), whiteText(11), kStatePlace, pivot::kLeft);
        _countdowns[index] = addLabel(*row, durationText(timeLeft(slot, now)), whiteText(11),
                                      kTimePlace, pivot::kLeft);
    } else {
        addLabel(*row, generalText("MakeFinish"), kFinishedText, kStatePlace, pivot::kLeft);
    }
    return row;
}

// Counts the rows in sight down, and redraws the list when one of them has finished.
void SelectMakeSlot::proc()
{
    if (!takesInput()) return;
    const std::time_t now = _game.getSystemTime();
    for (std::size_t i = 0; i < _countdowns.size(); ++i) {
        ExLabel* const time = _countdowns[i].get();
        if (!time || !time->isRunning()) continue;
        const std::time_t left = timeLeft(_user.make.slots()[i], now);
        if (left == 0) return _list->reload();
        time->setString(durationText(left));
    }
}

void SelectMakeSlot::selectSlot(std::size_t index)
{
    if (!takesInput()) return;
    playSound(sound::kPress);
    _choice.slot = static_cast<int>(index);
    switch (slotState(chosenSlot(), _game.getSystemTime())) {
        case SlotState::Locked:
            if (_user.tutorial.tutorialNum > TutorialData::Land)
                _game.requestScene(place::kExtension);
            return;
        case SlotState::Empty:
            return openScreen(place::kSelectMakeType);
        case SlotState::Making:
            return openScreen(place::kMakingItem);
        case SlotState::Finished:
            return collect();
    }
}

// --- Collecting

void SelectMakeSlot::collect()
{
    _recipe = _master.blends.find(static_cast<unsigned>(chosenSlot().recipeId));
    // Several slots may hold the same item, each begun while there was room.
    if (!_user.items.hasRoom(_recipe.productId, _recipe.productCount))
        return showNotice(popupText("MailItemOver"));
    setBusy(true);
    _user.selectStampAndMail();
    _game.getServerTime();

    connecting(this)
        .until([this] { return checkTimeRequestData(); })
        .then([this] { checkFinishTime(); })
        .ask(requestMakeFinich(_choice.slot + 1),
             [this](const Reply& reply) { checkResponceMakeFinich(reply); })
        .then([this] { productTable().select(); })
        .until([this] { return productTable().checkSelect() && _user.make.checkSelect(); })
        // What the server has kept is still in its slot, for the next tap.
        .then([this] { chosenSlot().recipeId > 0 ? setBusy(false) : viewFinishAnimation(); });
}

// The server hands a product out only after the second in which it is finished.
void SelectMakeSlot::checkFinishTime()
{
    if (chosenSlot().finish >= _game.getSystemTime()) return viewGetFalsePopUp();
    achievePanelMission(mission::kMake);
    sendUnawaited({.path = "/data_mining/create_item.php",
                   .tag = "DataMining_CreateItem",
                   .reply = Content::none(),
                   .fields = "&item_id=" + std::to_string(_recipe.productId),
                   .dispensable = true});
    _user.titles.setTitleProgressFlg(product());
}

void SelectMakeSlot::checkResponceMakeFinich(const Reply& reply)
{
    const Row figures = reply.list(kBonusField, "@");
    _bonus = {figures.number(0) + figures.number(2), figures.number(1) + figures.number(3)};
    // After a refusal only the server knows whether an earlier request has emptied the slot.
    reply.isWhole() ? _user.make.setMakeSlot(_choice.slot, {}, false) : _user.make.select();
}

UserTable& SelectMakeSlot::productTable() const
{
    if (product().hasPower()) return _user.weapons;
    return _user.items;
}

// Replaces the connecting popup, which ends the wait.
void SelectMakeSlot::viewGetFalsePopUp()
{
    showNotice(popupText("GetFalse"), {this, [this] { setBusy(false); }}, PopUpButton::Return,
               sound::kPress);
    _list->reload();  // the countdowns now follow the server's clock
}

// --- The product

void SelectMakeSlot::viewFinishAnimation()
{
    _list->reload();
    _finishAnimation = baseLayer().add(
        createFinishAnimation(product(), {this, [this] { viewMakeFinishPopUp(); }}));
}

bool SelectMakeSlot::touchBegan(const Touch&)
{
    if (_finishAnimation) viewMakeFinishPopUp();
    return false;
}

void SelectMakeSlot::viewMakeFinishPopUp()
{
    baseLayer().remove(std::exchange(_finishAnimation, {}).get());
    Sound::getInstance().playBackgroundMusic(music::kItemMade, false);
    fillFinishPage(openPopupPage(), product(), _recipe.productCount, _bonus);
    awaitClose({this, [this] { closeFinishPopup(); }}, PopUpButton::Return, sound::kPress);
}

void SelectMakeSlot::closeFinishPopup()
{
    Sound::getInstance().playBackgroundMusic(music::kHome, true);
    setBusy(false);
    if (_game.panelMissionAchieved) {
        createPanelAction(*this, {});
    } else {
        showLoginStampIfDue();
    }
}
