#include "Classes/Status/SendFeed/SendFeed.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/Rules/PlayerRules.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

// As parts of the window.
constexpr Vec kMenuPart{0.5f, 0.6f};
constexpr Vec kReviewPart{0.5f, 0.25f};

// From the middle of the popup's frame.
constexpr Vec kThanksPlace{0, 40};
constexpr Vec kStonesPlace{0, -25};  // between the icon and the number
constexpr float kStoneScale = 0.7f;

void pushSendFacebook()
{
    playSound(sound::kPress);
    facebookSendDialog();
}

}  // namespace

void SendFeed::init()
{
    addHeadline(generalText("SendFeedHeadline"));
    addReturnButton(place::kStatusOthers);
    addButtonColumn(
        {{captionOf(Service::Line), [] { pushSend(Service::Line, getSiteURL()); }},
         {captionOf(Service::Twitter), [] { pushSend(Service::Twitter, getSiteURL()); }},
         {captionOf(Service::Facebook), pushSendFacebook}},
        placeOn(*this, kMenuPart), kButtonSpacing);
    showReviewButton();
}

void SendFeed::showReviewButton()
{
    const _UserSetting& settings = _user.settings;
    const bool isOlder =
        settings.reviewedVersion.empty() || settings.reviewedVersion < getAppVersion();
    const char* const key = settings.reviewed == 0 ? "ReviewPresent"
                            : isOlder              ? "ReviewPresentOne"
                                                   : "Review";
    if (_reviewMenu) remove(_reviewMenu);
    _reviewMenu = addButtonColumn({{generalText(key), [this] { pushAppstore(); }}},
                                  placeOn(*this, kReviewPart), 0);
}

void SendFeed::pushAppstore()
{
    playSound(sound::kPress);
    connecting(this)
        .ask({.path = "/send_feed/review.php",
              .tag = "ReviewVersionUpdate",
              .reply = Content::values(3),
              .fields = "&app_version=" + CPPMyStd::urlEncode(getAppVersion()),
              .pays = true},
             [this](const Reply& reply) { checkAppstoreRequestData(reply); })
        .until([this] { return _user.checkSelectDataLoad(); })
        .then([this] {
            showReviewButton();
            if (_review.stones > 0) viewReviewPopup();
            ObjCMyStd::openURL(getStoreURL());
        });
}

void SendFeed::checkAppstoreRequestData(const Reply& reply)
{
    _review = {};
    if (reply.isWhole()) _review = {.isFirst = reply.flag(1), .stones = reply.number(2)};
    if (!reply.isBookable())
        return _user.selectDataLoad({&_user.dataColumns, &_user.settingColumns});
    _user.settings.reviewed = 1;
    _user.settings.reviewedVersion = reply.text(3);
    if (_review.stones > 0) addStoneNum(_user.me, _review.stones);
}

void SendFeed::viewReviewPopup() const
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createMessage(popupText(_review.isFirst ? "GetReviewAP" : "GetReviewVersionAP"), {},
                        whiteText(11), kThanksPlace);
    awaitClose({}, PopUpButton::Close, sound::kPress);

    Node& frame = popup.frame();
    const Vec place = middleOf(frame) + kStonesPlace;
    addPicture(frame, picture::kStone, place, pivot::kRight)->setScale(kStoneScale);
    addLabel(frame, "×" + CPPMyStd::createNumberWithComma(_review.stones), yellowText(18), place,
             pivot::kLeft);
}
