#include "Classes/Land/NameScreen.h"

#include "Classes/Land/LandParts.h"
#include "Classes/Land/NameRules.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Password.h"
#include "GameLibs/Core/ResultCode.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/UserData/ColumnNumbers.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/Widgets/InputBox.h"
#include "GameLibs/Widgets/ReturnButton.h"
#include "engine/Log.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr Size kNameBoxSize{180, 40};
constexpr Size kPasswordBoxSize{180, 30};
constexpr int kNameBoxLength = 12;  // characters

// Parts of the card's size.
constexpr Vec kRefusalPart{0.5f, 0.7f};
constexpr Vec kQuestionPart{0.5f, 0.65f};
constexpr Vec kChosenNamePart{0.5f, 0.45f};
constexpr TextStyle kChosenName{14, kBlack, kWhite};

constexpr char kWordRefused[] = "SERVER_RETURN_CODE_WORD_NG_ERROR";

}  // namespace

NameScreen::NameScreen()
{
    _game.lockFooter(this);
}

// --- The pages

void NameScreen::removeForm()
{
    remove(_page.get());
}

void NameScreen::beginPage(const char* caption, void (NameScreen::*press)())
{
    removeForm();
    _page = add(make<Layer>());
    _card = addCard(*_page.get());
    const auto pushButton = [this, press] {
        playSound(sound::kPress);
        (this->*press)();
    };
    addMainButton(*_page->add(make<Menu>()), generalText(caption), {this, pushButton});
}

void NameScreen::heroSays(const char* key)
{
    _stage->addCharacterFaceUp({Cast::kHero, serifText(key)}, false);
}

void NameScreen::showForm()
{
    beginPage("Decision", &NameScreen::pushDecision);
    setInputBox(*_card);
    heroSays("LandNameDecision");
}

TextBox* NameScreen::addBox(Size size, const char* picture, int maxLength, float height)
{
    const auto box = createInputBox(picture, size, maxLength);
    return addAt(*_card, box, middleOf(*_card) + Vec{0, height});
}

TextBox* NameScreen::addNameBox(const std::string& text, float height)
{
    _nameBox = addBox(kNameBoxSize, "inputAreaName.png", kNameBoxLength, height);
    _nameBox->setText(text);
    const void* const box = _nameBox.get();
    _nameBox->onChange({this, [box](const std::string& typed) {
                            log("editBox %p TextChanged, text: %s ", box, typed.c_str());
                        }});
    return _nameBox.get();
}

void NameScreen::addPasswordBox(const std::string& text, float height)
{
    _passwordBox = addBox(kPasswordBoxSize, "sendFeedBox.png", kLongestPassword, height);
    _passwordBox->setText(text);
}

ExLabel* NameScreen::showMessage(std::string_view key)
{
    beginPage("Return", &NameScreen::showForm);
    ExLabel* const message = addCentredText(*_card, popupText(key), {});
    message->setPosition(middleOf(*_card) + Vec{0, message->size().height});
    return message;
}

void NameScreen::showRefusal()
{
    showMessage("InaccurateCharacter")->setPosition(placeOn(*_card, kRefusalPart));
}

// --- From the form to the stored name

void NameScreen::pushDecision()
{
    heroSays("LandNameStatusChange");
    const std::string typed = _nameBox->text();
    if (typed.empty() && ignoresEmptyName()) return;
    if (_passwordBox) _password = _passwordBox->text();
    const std::string_view error = findInputError(typed, _password);
    if (!error.empty()) {
        showMessage(error);
        return;
    }

    connecting(this)
        .ask({.path = "/check/name_check.php",
              .tag = "UserCharaNameCheck",
              .reply = Content::values(1),
              .fields = "&msg=" + CPPMyStd::urlEncode(typed),
              .handles = {"SERVER_RETURN_CODE_WORD_NONE_ERROR", "SERVER_RETURN_CODE_WORD_LEN_ERROR",
                          kWordRefused}},
             [this](const Reply& reply) { _name = isSuccess(reply) ? reply.text(1) : ""; })
        .then([this] { responseNameCheck(); });
}

void NameScreen::responseNameCheck()
{
    if (_name.empty()) return showRefusal();
    beginPage("Decision", &NameScreen::updateName);
    addCentredText(*_card, popupText("CheckName"), placeOn(*_card, kQuestionPart));
    addLabel(*_card, _name, kChosenName, placeOn(*_card, kChosenNamePart));
    _page->add(ReturnButton::create({this, [this] { pushReturn(); }}));
}

void NameScreen::pushReturn()
{
    playSound(sound::kCancel);
    showForm();
}

void NameScreen::updateName()
{
    const auto update = std::make_shared<Exchange>(Request{.path = "/user_chara/update.php",
                                                           .tag = "UserCharaNameUpdate",
                                                           .reply = Content::none(),
                                                           .handles = {kWordRefused},
                                                           .ignoresCommonProcessing = true});
    const std::string fields =
        "&column_no=" + std::to_string(CharaColumn::Name) + "&param=" + CPPMyStd::urlEncode(_name);
    log("---%s", fields.c_str());
    update->ask(fields);
    if (_password) {
        _user.settingUpdate.send({{SettingColumn::Password, *_password}});
        _user.settings.password = *_password;
    }
    const auto responseNameUpdate = [this](const Reply& reply) {
        if (!isSuccess(reply)) _name.clear();
    };
    connecting(this)
        .until([=] { return update->check(responseNameUpdate); })
        .until([this] { return _user.settingUpdate.check(); })
        .then([this] {
            if (_name.empty()) return showRefusal();
            _user.me.name = _name;
            // The page stays in sight while the screen fades, but its buttons take no more touches.
            for (const Ref<Node>& child : _page->children()) {
                child->ignoreTouches();
            }
            nameStored();
        });
}

// --- ChangeName

void ChangeName::setInputBox(Node& card)
{
    addCentredText(card, popupText("InsertName"), middleOf(card));
    TextBox* const box = addNameBox(_user.me.name, 0);
    box->onBegin({box, [box] { log("editBox %p DidBegin !", static_cast<void*>(box)); }});
    box->onEnd({box, [box] { log("editBox %p DidEnd !", static_cast<void*>(box)); }});
}

void ChangeName::nameStored()
{
    _game.requestScene(place::kStatusView);
}
