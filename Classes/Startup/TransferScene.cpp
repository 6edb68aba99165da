#include "Classes/Startup/TransferScene.h"

#include <algorithm>
#include <cstdlib>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/Core/SavedFiles.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/UserData/UserData.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Log.h"
#include "engine/NineSlice.h"
#include "engine/Sprite.h"

using namespace engine;

namespace {

constexpr Color kDimmed{128, 128, 128};
constexpr std::uint8_t kDarkness = 200;
constexpr float kFadeSeconds = 1;
constexpr int kMaskZ = 128;
constexpr int kPopUpZ = 100;

constexpr float kFrameTop = 30;  // below the window's

constexpr Size kBox{120, 30};
constexpr float kBoxFromMiddle = kBox.width / 2 - 13;
constexpr int kMaxLength = 8;
constexpr int kMinPassword = 4;

// The layout values that differ on the tallest screens. Boxes count from the window's middle.
struct Layout
{
    float idBox;
    float passBox;
    float buttons;
    float buttonSpacing;
};
constexpr Layout kTall{22, -14, 110, 30};
constexpr Layout kOther{-22, -58, 80, 10};

constexpr int kLost = -2;
constexpr int kNotSaved = 999;
constexpr char kFailure[] = "通信に失敗しました";

const Layout& layout()
{
    return GameData::getInstance().screenKind == 0 ? kTall : kOther;
}

bool consistsOf(const std::string& text, bool (*fits)(char))
{
    return std::all_of(text.begin(), text.end(), fits);
}

bool isDigit(char c)
{
    return c >= '0' && c <= '9';
}

bool isLetterOrDigit(char c)
{
    return isDigit(c) || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

void deleteOldAccount()
{
    UserAdventure::allDeleteAdventure();
    // New quests, panel missions, and which notices have been announced
    for (const char* file : {savedFile::kNewQuests, savedFile::kPanelBoardSeen,
                             savedFile::kNewestNotice, savedFile::kNoticeMark}) {
        CPPMyStd::deleteFile(file);
    }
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
    _mask->run(sequence(fadeOut(kFadeSeconds), call(this, [this] { input(); })));
}

void TransferScene::addTexts()
{
    if (Sprite* const sky = _back->add(Sprite::create("t_Bg.png"))) {
        sky->setAnchor(0, 0);
        sky->setColor(kDimmed);
    }
    Sprite* const frame = _back->add(make<Sprite>(Texture::load("transferBg.png")));
    frame->setAnchor(0.5f, 1);
    frame->setPosition(size().width / 2, size().height - kFrameTop);
    const auto [width, height] = frame->size();
    frame->add(ExLabel::createWithStyle(popupText("Transfer"), whiteText(14)))
        ->setPosition(width / 2, height / 2 + 50);
    frame->add(ExLabel::create(popupText("TransferID"), whiteText(11)))
        ->setPosition(width / 4, height * 0.21f + 12);
    frame->add(ExLabel::create(popupText("TransferPass"), whiteText(11)))
        ->setPosition(width / 4, height * 0.1f + 10);
}

void TransferScene::initMenu()
{
    _menu = _back->add(make<Menu>());
    _menu->setPosition(size().width / 2, layout().buttons);
    _okButton = addButton(*_menu, {"cellBg.png", generalText("Decision")}, {},
                          {this, [this] { pushOkButton(); }});
    _cancelButton = addButton(*_menu, {"cellBg.png", generalText("Cancel")}, {},
                              {this, [this] { pushCancelButton(); }});
    _okButton->setEnabled(false);
    _cancelButton->setEnabled(false);
    _menu->layOutColumn(layout().buttonSpacing);
}

// --- What the player types

void TransferScene::input()
{
    _okButton->setEnabled(false);
    _cancelButton->setEnabled(true);
    addEditBox();
}

void TransferScene::addEditBox()
{
    const auto addBox = [this](float fromMiddle) {
        const auto frame = make<NineSlice>(Texture::load("inputId.png"), kBox);
        TextBox* const box = _back->add(make<TextBox>(kBox, frame, kGameFont));
        box->setPosition(size().width / 2 + kBoxFromMiddle, size().height / 2 + fromMiddle);
        box->setMaxLength(kMaxLength);
        box->onChange({this, [this](const std::string&) { validate(); }});
        return box;
    };
    _idBox = addBox(layout().idBox);
    _idBox->setKeyboard(Keyboard::Numbers);
    _idBox->setText(_id);
    _passBox = addBox(layout().passBox);
    _passBox->setMasked(true);
}

void TransferScene::removeEditBox()
{
    if (!_idBox) return;
    _id = _idBox->text();
    _back->remove(std::exchange(_idBox, nullptr));
    _back->remove(std::exchange(_passBox, nullptr));
}

void TransferScene::validate()
{
    const std::string& id = _idBox->text();
    const std::string& password = _passBox->text();
    _okButton->setEnabled(!id.empty() && consistsOf(id, isDigit) &&
                          password.size() >= kMinPassword && password.size() <= kMaxLength &&
                          consistsOf(password, isLetterOrDigit));
}

std::uint32_t TransferScene::typedId() const
{
    return static_cast<std::uint32_t>(std::strtoul(_id.c_str(), nullptr, 10));
}

// --- Buttons

void TransferScene::pushOkButton()
{
    const std::string password = _passBox->text();
    stopInput();
    _figure = &openPopup().addConnecting();
    httpRequestCheckPassword(password);
}

void TransferScene::pushCancelButton()
{
    GameData& game = GameData::getInstance();
    stopInput();
    if (!game.otherDevice) {
        leave(Next::Title);
        return;
    }
    // A locked-out player returns to the lock-out screen, not to the title.
    game.otherDevice = false;
    give(Notice::LockOut, 0, "");
}

void TransferScene::stopInput()
{
    _okButton->setEnabled(false);
    _cancelButton->setEnabled(false);
    removeEditBox();
}

void TransferScene::leave(Next next)
{
    _mask->run(sequence(fadeIn(kFadeSeconds), call(this, [this, next] { _next = next; })));
}

// --- The server is asked twice: whether the password is right, and then for the account

void TransferScene::httpRequestCheckPassword(const std::string& password)
{
    _figure->fillTo(25, 0.25f);
    send("/user_setting/pass_check.php", 0,
         "os_type=2&where_own_id=" + _id + "&pass=" + password + "&cid_skip=1",
         &TransferScene::httpRequestUpdateFlag);
}

void TransferScene::httpRequestUpdateFlag()
{
    _figure->fillTo(75, 0.75f);
    send("/transfer/transfer.php", typedId(),
         "own_id=" + std::to_string(typedId()) +
             "&os_type=2&before_own_id=" + std::to_string(UserData::getInstance().me.ownId),
         &TransferScene::takeAccount);
}

void TransferScene::send(const char* path, std::uint32_t asWhom, const std::string& body,
                         Step accepted)
{
    HttpConnection::post(path, ObjCMyStd::createUserAgent(asWhom), body,
                         {this, [this, path, accepted](const http::Reply& answer) {
                              httpResponse(path, answer, accepted);
                          }});
}

void TransferScene::httpResponse(const char* path, const http::Reply& answer, Step accepted)
{
    if (!answer.succeeded()) {
        warn("%s: status %d", path, answer.status);
        httpConnectError(answer.status < 0 ? kLost : answer.status);
        return;
    }
    const int code = Reply(answer.body).code();
    log("%s: code %d", path, code);
    if (resultName(code) == "SERVER_RETURN_CODE_SUCCESS") {
        (this->*accepted)();
    } else {
        showBadPopup();
    }
}

SimplePopUp& TransferScene::openPopup()
{
    const auto popup = make<SimplePopUp>(kDarkness);
    _popup = _front->add(popup, kPopUpZ);
    return *popup;
}

void TransferScene::closePopup()
{
    _front->remove(std::exchange(_popup, nullptr));
    _figure = nullptr;
}

void TransferScene::httpConnectError(int code)
{
    ObjCMyStd::makeAlertDioalg("Error[" + std::to_string(code) + "]", kFailure);
    closePopup();
    input();
}

void TransferScene::showBadPopup()
{
    closePopup();
    SimplePopUp& popup = openPopup();
    popup.addText(popupText("TransferBad"), whiteText(11), {0, 18});
    popup.addButton(generalText("Return"), {this, [this] { pushBadPopupButton(); }});
}

void TransferScene::pushBadPopupButton()
{
    closePopup();
    input();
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
        ObjCMyStd::makeAlertDioalg("Error[" + std::to_string(kNotSaved) + "]", kFailure);
    NoahMyStd::setStartUp(ownId);
    NoahMyStd::setConnect();
    GameData::getInstance().otherDevice = false;

    const float seconds = (100 - _figure->percent()) / 100;
    _figure->fillTo(100, seconds);
    run(sequence(wait(seconds), call(this, [this] { leave(Next::Game); })));
}
