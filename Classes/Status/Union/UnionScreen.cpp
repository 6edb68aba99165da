#include "Classes/Status/Union/UnionScreen.h"

#include <utility>

#include "Classes/Status/Union/UnionUserStatus.h"
#include "GameLibs/Common/UnionApplication.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/DownloadView.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Rules/ExtensionRules.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr float kTablesMark = 30;  // of the progress bar

constexpr int kAbovePopup = priority::kPopup - 1;
constexpr float kLiftForThreeButtons = 50;
constexpr float kDetailDrop = 20;
constexpr Vec kDetailPlace{0, 65};
constexpr Vec kLowDetailPlace{0, 40};
constexpr float kLowReturnDrop = 25;

// From the popup's middle.
constexpr Vec kTextPlace{0, 27};
constexpr Vec kNamePlace{0, 10};
constexpr Vec kCheerTextPlace{0, 36};
constexpr Vec kCheeredNamePlace{0, 20};
constexpr float kNameWidth = 208;

void showTextAndName(const char* key, Vec textPlace, const Ref<ExLabel>& name, Vec namePlace)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createMessage(popupText(key), {}, whiteText(11), textPlace);
    LayoutUtility::fitWidth(*name, kNameWidth);
    addAt(popup.frame(), name, middleOf(popup.frame()) + namePlace);
}

}  // namespace

// --- Loading

void UnionScreen::loadThen(Tables tables, std::function<void(Connecting&)> request)
{
    const auto load = [this, tables, request = std::move(request)] {
        if (tables == Tables::All) {
            _master.create();
        } else {
            _master.startUnionSceneLoad();
            _game.refreshFlags = GameData::kRefreshAll;
        }
        request(connecting(this).until([this] { return _master.checkMasterSelectLoadBroadcast(); },
                                       kTablesMark));
    };
    downloadBehindPopup(*this, {this, load});
}

// --- Popups

void UnionScreen::showPlayerPopup(const _GuestUserData& player, const PlayerPopup& look)
{
    const auto play = [look](const char* sound) {
        if (look.hasSounds) playSound(sound);
    };
    const auto closeDetail = [=, this](PopUpButton pressed) {
        play(look.detail == DetailButtons::ReturnCancel ? sound::kCancel : sound::kPress);
        if (pressed == PopUpButton::Return) showPlayerPopup(player, look);
    };
    const auto pushMonsterStatusButton = [=, this] {
        play(sound::kPress);
        showMonsterStatusPopup(player, look.detail, closeDetail);
    };

    play(sound::kPress);
    std::vector<PopUpButton> buttons = look.buttons;
    buttons.push_back(PopUpButton::Cancel);
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.popupSafeCreate();
    if (buttons.size() > 2) popup.liftFrame(kLiftForThreeButtons);
    popup.addChildEx(
        make<UnionUserStatus>(_master, player, Call<>{this, pushMonsterStatusButton}, kAbovePopup));
    popup.createButton(buttons);
    popup.setSelectEnable(0, look.isFirstEnabled);
    popup.onPress({this, [play, look](PopUpButton pressed) {
                       if (pressed == PopUpButton::Cancel) return play(sound::kCancel);
                       look.pressed(pressed);
                   }});
}

void UnionScreen::showMonsterStatusPopup(const _GuestUserData& player, DetailButtons buttons,
                                         std::function<void(PopUpButton)> pressed)
{
    const Ref<Sprite> panel = make<UnionUserMonsterStatus>(_master, player);
    const bool isLow = buttons == DetailButtons::LowReturn;
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.popupSafeCreate();
    popup.liftFrame(-kDetailDrop);
    popup.frame().setOpacity(0);  // the panel is a frame itself
    popup.addChildEx(panel, isLow ? kLowDetailPlace : kDetailPlace);
    if (buttons == DetailButtons::ReturnCancel)
        popup.createButton({PopUpButton::Return, PopUpButton::Cancel});
    else
        popup.createButton({PopUpButton::Return});
    if (isLow) popup.setButtonPosSet(0, 0, kLowReturnDrop);
    popup.onPress({this, std::move(pressed)});
}

void UnionScreen::showAboutPlayer(const char* key, const std::string& name)
{
    showTextAndName(key, kTextPlace, ExLabel::create(name, yellowText(16)), kNamePlace);
}

void UnionScreen::showAboutCheer(const char* key, const std::string& name)
{
    showTextAndName(key, kCheerTextPlace, ExLabel::create(name, yellowText(14)), kCheeredNamePlace);
}

bool UnionScreen::applyTo(const _GuestUserData& player, std::function<void()> applied,
                          Call<> returned)
{
    using enum PopUpButton;
    if (_user.isUnionFull()) {
        const bool mayExtend = !isAtMaximum(_user, ExtensionKind::Union);
        viewUnionFullPopUp(mayExtend ? std::vector{Extension, Return} : std::vector{Return},
                           std::move(returned));
        return false;
    }
    connectApplyFriend(this, player.ownId, [this, name = player.name, applied] {
        showRequestSuccessPopup(name, applied);
    });
    return true;
}

void UnionScreen::showRequestSuccessPopup(const std::string& name, std::function<void()> closed)
{
    showAboutPlayer("RegisterCheck", name);
    awaitClose({this, std::move(closed)}, PopUpButton::Return, kNoSound);
}

// --- Small parts

std::vector<StatusScreen::MenuButton> UnionScreen::searchButtons()
{
    return {{generalText("ListSearch"), [this] { chooseScreen(place::kUnionSearchList); }},
            {generalText("IDSearch"), [this] { pushIdButton(false); }}};
}

void UnionScreen::pushIdButton(bool forInviter)
{
    _user.invitation.invitePending = forInviter;
    chooseScreen(place::kUnionSearchID);
}

void UnionScreen::addButtonBadge(MenuItem& button, int number, Vec part, Vec anchor)
{
    if (number <= 0) return;
    const MenuItem::Look& look = button.look();
    for (const Ref<Node>& face : {look.normal, look.pressed, look.disabled}) {
        addBadge(*face, number, whiteText(11), LayoutUtility::placeOn(*face, part), anchor);
    }
}
