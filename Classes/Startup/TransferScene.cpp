#include "Classes/Startup/TransferScene.h"

#include <algorithm>
#include <cstdlib>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/Core/Password.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/Notifications.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/InputBox.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "GameLibs/Widgets/TitleBackground.h"
#include "GameLibs/Widgets/TouchControlLayer.h"
#include "engine/Log.h"

using namespace engine;

namespace {

constexpr Color kBackgroundTint{128, 128, 128};
constexpr std::uint8_t kDarkness = 200;
constexpr float kFadeSeconds = 1;
constexpr int kMaskZ = 128;
constexpr int kPopupZ = 100;

constexpr float kFrameTop = 30;  // below the window's top

// Texts on the frame: a part of its size, and from there a lift in points.
constexpr float kExplanationLift = 50;
constexpr Vec kIdCaptionPart{0.25f, 0.21f};
constexpr float kIdCaptionLift = 12;
constexpr Vec kPassCaptionPart{0.25f, 0.1f};
constexpr float kPassCaptionLift = 10;
constexpr Vec kRefusalPart{0.5f, 0.6f};  // of the popup's size

constexpr Size kBoxSize{120, 30};
constexpr float kBoxFromMiddle = kBoxSize.width / 2 - 13;
constexpr int kMaxLength = 8;

// The layout values that differ on the tallest screens. Boxes count from the window's middle.
struct Layout
{
    float idBoxY;
    float passBoxY;
    float buttonsY;
    float buttonSpacing;
};
constexpr Layout kTall{22, -14, 110, 30};
constexpr Layout kOther{-22, -58, 80, 10};

constexpr int kNoReplyCode = -2;
constexpr int kNotSavedCode = 999;
constexpr char kFailureText[] = "通信に失敗しました";

const Layout& layout()
{
    return isTallScreen() ? kTall : kOther;
}

void deleteOldAccount()
{
    UserAdventure::allDeleteAdventure();
    for (const char* file :
         {savedFile::kNewestMail, savedFile::kUnionApplicants, savedFile::kWorkshopNotices,
          savedFile::kNewQuests, savedFile::kPanelBoardSeen, savedFile::kNewestNotice,
          savedFile::kNoticeMark, savedFile::kSlotSeen}) {
        CPPMyStd::deleteFile(file);
    }
    rearmNotifications(UserData::getInstance());  // with nothing saved, this only cancels
}

// A player who transfers an account has already seen the opening.
void skipOpening()
{
    DatFileUtil::StartupData record = DatFileUtil::readStartupData();
    record.opening = 0;
    DatFileUtil::writeStartupData(record);
}

}  // namespace

TransferScene::TransferScene() : _back(add(make<Layer>())), _front(add(make<Layer>()))
{
    addTexts();
    initMenu();
    _mask = _front->add(make<ColorLayer>(kBlack, 255), kMaskZ);
    _mask->run(sequence(fadeOut(kFadeSeconds), call(this, [this] {
                            addEditBox();
                            _cancelButton->setEnabled(true);
                        })));
}

void TransferScene::addTexts()
{
    using LayoutUtility::placeOn;
    addTitleBackground(*_back, kBackgroundTint);
    Sprite* const frame = addPicture(*_back, "transferBg.png",
                                     {size().width / 2, size().height - kFrameTop}, pivot::kTop);
    addAt(*frame, ExLabel::createWithStyle(popupText("Transfer"), whiteText(14)),
          middleOf(*frame) + Vec{0, kExplanationLift});
    addLabel(*frame, popupText("TransferID"), whiteText(11),
             placeOn(*frame, kIdCaptionPart) + Vec{0, kIdCaptionLift});
    addLabel(*frame, popupText("TransferPass"), whiteText(11),
             placeOn(*frame, kPassCaptionPart) + Vec{0, kPassCaptionLift});
}

void TransferScene::initMenu()
{
    Menu& menu = *_back->add(make<Menu>());
    menu.setPosition(size().width / 2, layout().buttonsY);
    _okButton = addButton(menu, {picture::kRow, generalText("Decision")}, {},
                          {this, [this] { pushOkButton(); }});
    _cancelButton = addButton(menu, {picture::kRow, generalText("Cancel")}, {},
                              {this, [this] { pushCancelButton(); }});
    _okButton->setEnabled(false);
    _cancelButton->setEnabled(false);
    menu.layOutColumn(layout().buttonSpacing);
}

// --- The text boxes

void TransferScene::addEditBox()
{
    const auto addBox = [this](float fromMiddle) {
        TextBox* const box = _back->add(createInputBox("inputId.png", kBoxSize, kMaxLength));
        box->setPosition(size().width / 2 + kBoxFromMiddle, size().height / 2 + fromMiddle);
        box->onChange({this, [this](const std::string&) { validate(); }});
        return box;
    };
    _idBox = addBox(layout().idBoxY);
    _idBox->setKeyboard(Keyboard::Numbers);
    _passBox = addBox(layout().passBoxY);
    _passBox->setMasked(true);
}

void TransferScene::validate()
{
    const std::string& id = _idBox->text();
    const std::string& password = _passBox->text();
    _okButton->setEnabled(!id.empty() && CPPMyStd::isNumeric(id) && isValidPassword(password));
}

std::uint32_t TransferScene::typedId() const
{
    return static_cast<std::uint32_t>(std::strtoul(_idBox->text().c_str(), nullptr, 10));
}

// --- Buttons

void TransferScene::pushOkButton()
{
    showNowConnectPopup();
    httpRequestCheckPassword();
}

void TransferScene::pushCancelButton()
{
    add(TouchControlLayer::create())->enable();  // an OK in the same frame would still transfer
    GameData& game = GameData::getInstance();
    if (!game.otherDevice) {
        fadeOutTo(Next::Title);
        return;
    }
    // A locked-out player returns to the lock-out screen, not to the title.
    game.otherDevice = false;
    showServerNotice(Notice::LockOut, 0, "");
}

void TransferScene::fadeOutTo(Next next)
{
    _mask->run(sequence(fadeIn(kFadeSeconds), call(this, [this, next] { _next = next; })));
}

// --- Two requests: the password's check, and then the transfer

void TransferScene::showNowConnectPopup()
{
    _figure = &openPopup().addConnecting();
}

void TransferScene::httpRequestCheckPassword()
{
    _figure->fillTo(25, 0.25f);
    send("/user_setting/pass_check.php", 0,
         "os_type=2&where_own_id=" + _idBox->text() + "&pass=" + _passBox->text() + "&cid_skip=1",
         &TransferScene::httpResponseCheckPassword);
}

void TransferScene::httpResponseCheckPassword(const http::Reply& reply)
{
    if (isAccepted("TransferScene::httpResponseCheckPassword", reply)) httpRequestUpdateFlag();
}

void TransferScene::httpRequestUpdateFlag()
{
    _figure->fillTo(75, 0.75f);
    send("/transfer/transfer.php", typedId(),
         "own_id=" + std::to_string(typedId()) +
             "&os_type=2&before_own_id=" + std::to_string(UserData::getInstance().me.ownId),
         &TransferScene::httpResponseUpdateFlag);
}

void TransferScene::httpResponseUpdateFlag(const http::Reply& reply)
{
    if (isAccepted("TransferScene::httpResponseUpdateFlag", reply)) takeAccount();
}

// Sends with the user agent of `ownId`, past the server link's handling of errors.
void TransferScene::send(const char* path, std::uint32_t ownId, const std::string& body,
                         Response response)
{
    HttpConnection::post(
        path, ObjCMyStd::createUserAgent(ownId), body,
        {this, [this, response](const http::Reply& reply) { (this->*response)(reply); }});
}

// Returns true for a success; otherwise shows the failure. `handler` names the caller in the log.
bool TransferScene::isAccepted(const char* handler, const http::Reply& reply)
{
    if (!reply.succeeded()) {
        warn(reply.status < 0 ? "%s, NULL" : "%s, Failure", handler);
        httpConnectError(reply.status < 0 ? kNoReplyCode : reply.status);
        return false;
    }
    const int code = Reply(reply.body).code();
    log("%s, %d", handler, code);
    if (resultName(code) == "SERVER_RETURN_CODE_SUCCESS") return true;
    log("%s, ReturnCode", handler);
    showBadPopup();
    return false;
}

SimplePopUp& TransferScene::openPopup()
{
    const auto popup = make<SimplePopUp>(kDarkness);
    _popup = _front->add(popup, kPopupZ);
    return *popup;
}

// Leads back to the boxes. After a failure the password has to be typed anew.
void TransferScene::closePopup()
{
    _front->remove(std::exchange(_popup, nullptr));
    _figure = nullptr;
    _passBox->setText("");
    validate();
}

void TransferScene::httpConnectError(int code)
{
    ObjCMyStd::makeAlertDioalg("Error[" + std::to_string(code) + "]", kFailureText);
    closePopup();
}

void TransferScene::showBadPopup()
{
    closePopup();
    SimplePopUp& popup = openPopup();
    popup.addText(popupText("TransferBad"), whiteText(11), kRefusalPart);
    popup.addButton(generalText("Return"), {this, [this] { closePopup(); }});
}

// --- After the transfer

// The server has moved the account, and the device saves it at once: a kill from now on finds the
// new account, without anything of the old one.
void TransferScene::takeAccount()
{
    deleteOldAccount();
    skipOpening();
    const std::uint32_t ownId = typedId();
    // If saving fails, the game uses the account from memory.
    if (!UserData::getInstance().writeFileUserIDAgent(ownId, ObjCMyStd::createUserAgent(ownId)))
        ObjCMyStd::makeAlertDioalg("Error[" + std::to_string(kNotSavedCode) + "]", kFailureText);
    NoahMyStd::setStartUp(ownId);
    NoahMyStd::setConnect();
    GameData::getInstance().otherDevice = false;

    const float seconds = (100 - _figure->percent()) / 100;
    _figure->fillTo(100, seconds);
    run(sequence(wait(seconds), call(this, [this] { fadeOutTo(Next::Game); })));
}
