#include "Classes/Status/StatusMenu.h"

#include <utility>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/PopUps/WebViewWrapper.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

constexpr float kMenuBand = 46;
constexpr float kMenuRowHeight = 72;
constexpr float kLongCaptionScale = 0.8f;

Ref<Node> createEntry(const IconButton& button)
{
    if (!button.icon.empty()) return createIconButtonFace(button);
    const Ref<Sprite> face = createPicture(picture::kHalfButton);
    addLabel(*face, button.caption, scarletText(11), middleOf(*face))
        ->setHorizontalAlignment(Align::Center);
    return face;
}

}  // namespace

void IconMenuScreen::viewInit(std::vector<Entry> entries)
{
    _entries = std::move(entries);
    std::erase_if(_entries, [](const Entry& entry) { return !entry.isShown; });
    addList({.count = [this] { return _entries.size(); },
             .create = [this](std::size_t index) { return createEntry(_entries[index].button); },
             .chosen =
                 [this](std::size_t index) {
                     playSound(sound::kPress);
                     _entries[index].press();
                 },
             .columns = 2,
             .rowHeight = kMenuRowHeight},
            kMenuBand);
}

std::function<void()> IconMenuScreen::opens(Place next)
{
    return [this, next] { openScreen(next); };
}

// --- The hub

void StatusMenu::init()
{
    addHeadline(generalText("StatusMenu"));
    viewInit({
        {{generalText("Status"), "iconStatusStatus.png"}, opens(place::kStatusView)},
        {{generalText("SerialCode"), "iconStatusSerialCode.png", kLongCaptionScale},
         opens(place::kSerialCode),
         _game.settings.viewFlg},
        {{generalText("Help"), "iconStatusHelp.png"}, [this] { goWebView(); }},
        {{generalText("Inquiry"), "iconStatusInquiry.png", kLongCaptionScale},
         [this] { httpRequestInquiry(); }},
        {{generalText("Others"), "iconStatusOthers.png"}, opens(place::kStatusOthers)},
        {{generalText("GameTitle"), "iconStatusTitle.png"}, [this] { showGotoTitlePopup(); }},
        {{generalText("AppOffer")}, [this] { showOffer(); }, NoahMyStd::getOfferFlg()},
    });
}

void StatusMenu::goWebView()
{
    if (_game.requested.scene != area::kStatus) return;
    add(WebViewWrapper::create(HttpConnection::createURL("/help/index.php") +
                                   "?ver=" + ObjCMyStd::getPList() +
                                   "&own_id=" + std::to_string(_user.me.ownId),
                               {}));
}

void StatusMenu::httpRequestInquiry()
{
    _inquiry.begin();
    connecting(this).until([this] { return _inquiry.check(); });
}

void StatusMenu::showOffer()
{
    NoahMyStd::showOffer();
    _user.mail.isOutdated = true;  // the offers' rewards come by mail
}

void StatusMenu::showGotoTitlePopup()
{
    openRaisedMessage(popupText("MoveTitle"));
    awaitYesNo(
        {.yes = {this, [this] { procGotoTitlePopup(); }}, .yesButton = PopUpButton::GameTitle});
}

void StatusMenu::procGotoTitlePopup()
{
    _game.requestScene(place::kTitle);
}

// --- The second page

void StatusOthers::init()
{
    addHeadline(generalText("Others"));
    addReturnButton(place::kStatusMenu);
    viewInit({
        {{generalText("Option"), "iconOthersOption.png"}, opens(place::kOption)},
        {{generalText("SendFeed"), "iconOthersSendFeed.png"},
         opens(place::kSendFeed),
         _game.settings.viewFlg},
        {{generalText("PaymentRecord"), "iconOthersPaymentRecord.png"},
         opens(place::kPaymentRecord)},
        {{generalText("UsePolicy"), "iconOthersUsePolicy.png"}, opens(place::kUsePolicy)},
        {{generalText("Homepage"), "iconOthersHomepage.png"},
         [] { ObjCMyStd::openURL(getSiteURL()); }},
    });
}
