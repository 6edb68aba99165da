#include "Classes/Status/SerialCode.h"

#include <span>
#include <utility>

#include "Classes/Status/StatusRules.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/ResultCode.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/InputBox.h"
#include "GameLibs/Widgets/Mascot.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Log.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr int kCodeLength = 16;
constexpr char kCheckTag[] = "_CheckSerial_";

constexpr Size kBoxSize{300, 40};
constexpr Vec kBoxPart{0.5f, 0.75f};
constexpr Vec kBoxOffset{0, -25};
constexpr Vec kWarningPart{0.5f, 0.4f};
constexpr TextStyle kWarningStyle{16, {251, 82, 82}, kWhite};
constexpr int kWarningZ = 1;  // above the banners
constexpr float kWarningHeight = 28;
constexpr std::uint8_t kWarningDarkness = 200;
constexpr Vec kMascotPart{0.5f, 0.25f};
constexpr float kJumpHeight = 10;
constexpr float kBannerHeight = 90;
constexpr Vec kResultPlace{0, 9};  // from the popup's middle

std::string failureText(const Reply& reply)
{
    if (reply.code() == define("SERVER_RETURN_CODE_SERIAL_SIMPLE_ERROR"))
        return popupText("SerialUnique");
    if (reply.code() == define("SERVER_RETURN_CODE_SERIAL_DATE_ERROR"))
        return popupText("SerialTimeOut") + createExpiryText(reply.text(2));
    return popupText("SerialFailure");
}

}  // namespace

void SerialCode::init()
{
    addHeadline(generalText("SerialCode"));
    addReturnButton(place::kStatusMenu);
    initSendButton();
    addEditBox();
    _warning = add(make<ColorLayer>(kBlack, kWarningDarkness, Size{size().width, kWarningHeight}),
                   kWarningZ);
    _warning->setPosition(0, placeOn(*this, kWarningPart).y - kWarningHeight / 2);
    addLabel(*_warning, "入力したコードの文字数が足りません", kWarningStyle, middleOf(*_warning));
    _warning->setVisible(false);

    _mascot = addJumpingMascot(*this, placeOn(*this, kMascotPart), kJumpHeight);
    _bannerList.ask();
}

void SerialCode::proc()
{
    _bannerList.check([this](const Reply& reply) { httpResponseGetBannerPath(reply); });
    httpResponseLoadBanner();
}

// --- The code

void SerialCode::initSendButton()
{
    _sendButton =
        addButton(*add(make<Menu>()), {picture::kSmallButton, generalText("Transmission")},
                  middleOf(*this), {this, [this] { pushSendButton(); }});
    _sendButton->setAnchor(pivot::kBottom);
    _sendButton->setEnabled(false);
}

void SerialCode::addEditBox()
{
    _box = addAt(*this, createInputBox("sendFeedBox.png", kBoxSize, kCodeLength, Keyboard::Url),
                 placeOn(*this, kBoxPart) + kBoxOffset);
    _box->onChange({this, [this](const std::string& text) { textChanged(text); }});
}

// A code that has been complete once stays sendable when it is shortened.
void SerialCode::textChanged(const std::string& text)
{
    if (!CPPMyStd::isAlphanumeric(text)) return _sendButton->setEnabled(false);
    const bool isComplete = text.size() == kCodeLength;
    if (isComplete) _sendButton->setEnabled(true);
    _warning->setVisible(!isComplete);
}

void SerialCode::pushSendButton()
{
    playSound(sound::kPress);
    httpRequestCheckSerial();
}

void SerialCode::httpRequestCheckSerial()
{
    const std::size_t mailsBefore = _user.mail.records().size();
    connecting(this)
        .ask({.path = "/serial_id/advanced_registration.php",
              .tag = kCheckTag,
              .reply = Content::none(),
              .fields = "&serial_id=" + CPPMyStd::urlEncode(_box->text()) + "&sns_type=1&os=2",
              .handles = {kAnyRefusal}},
             [this](const Reply& reply) { httpResponseCheckSerial(reply); })
        .until([this] { return _user.mail.checkSelect(); })
        .then([this, mailsBefore] {
            const bool hasMail = _user.mail.records().size() > mailsBefore;
            if (!_refusal.empty() && !hasMail) return showResultPopup(_refusal);
            _box->setText("");
            _sendButton->setEnabled(false);
            showResultPopup(popupText("SerialSuccess"));
        });
}

// The failure popup ends the wait. After a lost reply the server calls the code used: whether this
// player has used it, the mail tells.
void SerialCode::httpResponseCheckSerial(const Reply& reply)
{
    _refusal = isSuccess(reply) ? "" : failureText(reply);
    if (!_refusal.empty()) logRefusal("httpResponseCheckSerial", kCheckTag, reply);
    if (!_refusal.empty() && reply.isBookable()) return showResultPopup(_refusal);
    _user.mail.select();
}

void SerialCode::showResultPopup(const std::string& text)
{
    showNotice(text, {}, PopUpButton::Return, kNoSound, {.place = kResultPlace});
}

// --- The banners

void SerialCode::httpResponseGetBannerPath(const Reply& reply)
{
    if (!isSuccess(reply)) return logRefusal("httpResponseGetBannerPath", kBannerListTag, reply);
    _announced = reply.number(1);
    for (std::size_t field = 2; field < reply.size(); ++field) {
        httpRequestLoadBanner("/" + std::string(reply.text(field)));
    }
}

// Each banner has a tag of its own: the server link keeps one request for a tag.
void SerialCode::httpRequestLoadBanner(const std::string& path)
{
    if (path.find(".png") == path.npos) return;
    log("bannerUrl:%s", path.c_str());
    _pictures.emplace_back(path, "_LoadBanner_" + std::to_string(_pictures.size()));
}

// Decodes at most one picture a frame.
void SerialCode::httpResponseLoadBanner()
{
    if (_arrived == _pictures.size()) return;
    const bool hasCome = _pictures[_arrived].check([this](const std::string& bytes) {
        const Ref<Texture> banner = Texture::decode(std::as_bytes(std::span(bytes)));
        if (banner) _banners.push_back(banner);
    });
    if (!hasCome) return;
    if (std::cmp_equal(++_arrived, _announced)) addTableView();
}

void SerialCode::addTableView()
{
    remove(std::exchange(_mascot, nullptr));
    add(RowList::create(
        this, {.count = [this] { return _banners.size(); },
               .create = [this](std::size_t index) { return Sprite::create(_banners[index]); },
               .rowHeight = kBannerHeight,
               .space = {0, kFooterHeight, size().width, size().height / 2 - kFooterHeight},
               .align = RowList::Align::Top}));
}
