#include "Classes/Status/StatusView.h"

#include "Classes/Status/StatusRules.h"
#include "Classes/Status/TextPanel.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Password.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/AvatarPictures.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/PopUps/Questions.h"
#include "GameLibs/UserData/ColumnNumbers.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/Widgets/InputBox.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "GameLibs/Widgets/ScrollBar.h"
#include "engine/Log.h"

using namespace engine;

namespace {

// The window holds the player's block, and below that the packs.
constexpr float kWindowInset = 8;
constexpr Size kBlock{300, 284};
constexpr float kMiddleX = kBlock.width / 2;

// Within the player's block
constexpr Vec kAvatarPlace{42, 244};
constexpr float kAccountTop = 269;
constexpr float kRowDistance = 17;
constexpr float kValueWidth = 134;
constexpr float kUserIdY = kAccountTop - 2 * kRowDistance;
constexpr Vec kPasswordButtonPlace{kMiddleX, kUserIdY - 58};
constexpr float kExtensionsTop = kUserIdY - kRowDistance - 77;
constexpr float kExtensionCaptionX = 69;
constexpr float kExtensionColonX = 163.5f;
constexpr float kExtensionLevelX = 175;
constexpr Vec kNameButtonPlace{82, 36};
constexpr Vec kTitleButtonPlace{218, 36};

constexpr float kPackHeight = 60;
constexpr float kPackNameY = 50;
constexpr float kPackLineDistance = 18;
constexpr float kPackWidth = 270;
constexpr float kEffectFadeSeconds = 0.5f;
constexpr float kEffectStaySeconds = 1;

// Within the password popup, from its middle
constexpr Vec kPasswordBoxPlace{0, -50};
constexpr float kPasswordBoxMargin = 20;
constexpr float kPasswordBoxHeight = 30;

constexpr struct
{
    const char* key;
    ExtensionKind kind;
} kExtensionRows[] = {
    {"ForgeLevel", ExtensionKind::MakeSlots}, {"ShortenLevel", ExtensionKind::MakeTime},
    {"ArdyGauge", ExtensionKind::Gauge},      {"MonsterBox", ExtensionKind::MonsterBox},
    {"UnionExtension", ExtensionKind::Union},
};

// A line in which the effects of a pack fade in and out by turns.
class PackEffectLine : public Node
{
public:
    explicit PackEffectLine(std::vector<PackEffect> effects) : _effects(std::move(effects))
    {
        setTintsChildren(true);
        if (!_effects.empty()) apppackChnageAnimation();
    }

private:
    void apppackChnageAnimation()
    {
        const PackEffect& effect = _effects[_shown++ % _effects.size()];
        removeAll();
        float width = 0;
        const auto append = [this, &width](const std::string& text, const TextStyle& style) {
            width += addLabel(*this, text, style, {width, 0}, pivot::kLeft)->size().width;
        };
        append(generalText(effect.key + "1"), whiteText(11));
        append(effect.value, yellowText(11));
        append(generalText(effect.key + "2"), whiteText(11));
        for (const Ref<Node>& label : children()) {
            label->setPosition(label->position() - Vec{width / 2, 0});
        }
        setOpacity(0);
        run(sequence(fadeIn(kEffectFadeSeconds), wait(kEffectStaySeconds),
                     fadeOut(kEffectFadeSeconds),
                     call(this, [this] { apppackChnageAnimation(); })));
    }

    const std::vector<PackEffect> _effects;
    std::size_t _shown = 0;
};

void addPack(Node& window, const AppPackData& pack, std::optional<std::time_t> end, float bottom)
{
    const auto line = [bottom](float index) {
        return Vec{kMiddleX, bottom + kPackNameY - index * kPackLineDistance};
    };
    const std::string name = "【" + pack.name + generalText("StatusAppPack1");
    LayoutUtility::fitWidth(*addLabel(window, name, whiteText(11), line(0)), kPackWidth);
    addAt(window, make<PackEffectLine>(listPackEffects(pack)), line(1));
    const std::string period = end ? generalText("StatusAppPack3_1") + " " +
                                         createAppPackDateTime(*end) + " " +
                                         generalText("StatusAppPack3_2")
                                   : generalText("StatusAppPack2");
    addLabel(window, period, scarletText(11), line(2));
}

// Adds the packs that still count, from the bottom upwards, and returns their height.
float addPacks(Node& window, const AppPackTimes& bought, const GameData& game)
{
    float height = 0;
    for (const auto& [id, time] : bought) {
        const auto pack = game.settlement.packs().find(id);
        if (time == 0 || pack == game.settlement.packs().end()) continue;
        log("it->first:%u name:%s", static_cast<unsigned>(id), pack->second.name.c_str());
        const auto end = AppPackUtility::findPackEnd(pack->second, time);
        if (end && *end < game.getSystemTime()) continue;
        addPack(window, pack->second, end, height);
        height += kPackHeight;
    }
    return height;
}

}  // namespace

void StatusView::init()
{
    addHeadline(generalText("Status"));
    addReturnButton(place::kStatusMenu);
    initShowObject();
}

void StatusView::initShowObject()
{
    const auto content = make<Node>();
    const float packsHeight = addPacks(*content, _user.appPacks.records(), _game);
    Node* const block = addAt(*content, make<Node>(), {0, packsHeight});
    addAccount(*block);
    addExtensions(*block);
    addButtons(*block);
    content->setSize(kBlock.width, kBlock.height + packsHeight);

    ScrollView* const window =
        addAt(*addStatusPanel(*this), make<ScrollView>(kBlock, content), {0, kWindowInset});
    ScrollBar::addTo(*window, kWindowInset);
}

void StatusView::addAccount(Node& block)
{
    if (const Ref<Sprite> avatar = createAvatarIcon(_user.me.avatarId))
        addAt(block, avatar, kAvatarPlace);

    Vec place{kMiddleX, kAccountTop};
    const auto addRow = [&block, &place](const char* key, const std::string& value) {
        addLabel(block, generalText(key) + "：", yellowText(11), place, pivot::kRight);
        ExLabel* const label = addLabel(block, value, whiteText(11), place, pivot::kLeft);
        LayoutUtility::fitWidth(*label, kValueWidth);
        place.y -= kRowDistance;
        return label;
    };
    addRow("LandName", _user.me.name);
    addRow("Title", titleName(_master, _user.me.titleId));
    addRow("UserID", std::to_string(_user.me.ownId));
    _password = addRow("Password", _user.settings.password);
}

void StatusView::addExtensions(Node& block) const
{
    float y = kExtensionsTop;
    for (const auto& [key, kind] : kExtensionRows) {
        addLabel(block, generalText(key), whiteText(11), {kExtensionCaptionX, y}, pivot::kLeft);
        addLabel(block, ":", whiteText(11), {kExtensionColonX, y});
        addNumber(block, _user.me.extension(kind), yellowText(11), {kExtensionLevelX, y},
                  pivot::kLeft);
        y -= kRowDistance;
    }
}

void StatusView::addButtons(Node& block)
{
    Menu& menu = *block.add(make<Menu>());
    const TextStyle style = purpleText(12);
    addButton(menu, {"monsterDetailButton.png", generalText("ChangePassword"), style},
              kPasswordButtonPlace, {this, [this] { pushChangePasswordButton(); }});
    addButton(menu, {"statusChange.png", generalText("ChangeLandName"), style}, kNameButtonPlace,
              {this, [this] { pushChangeNameButton(); }});
    addButton(menu, {"statusChange.png", generalText("ChangeTitle"), style}, kTitleButtonPlace,
              {this, [this] { pushChangeTitleButton(); }})
        ->setEnabled(!_user.titles.records().empty());
}

void StatusView::pushChangeNameButton()
{
    playSound(sound::kPress);
    _game.requestScene(place::kChangeName);
}

void StatusView::pushChangeTitleButton()
{
    chooseScreen(place::kTitleSelect);
}

// --- The password

void StatusView::pushChangePasswordButton()
{
    playSound(sound::kPress);
    showChangePasswordPopup();
}

void StatusView::showChangePasswordPopup()
{
    const Ref<Sprite> body = createPicture("statusPasswordBg.png");
    addCentredText(*body, popupText("PasswordSetting"), middleOf(*body));
    CommonPopUp& popup = openPopupWith(body);

    // The box is a child of the popup, and is removed with it.
    const Ref<TextBox> box = createInputBox(
        "sendFeedBox.png", {body->size().width - 2 * kPasswordBoxMargin, kPasswordBoxHeight},
        kLongestPassword, Keyboard::Url, priority::kPopup - 1);
    box->setText(_user.settings.password);
    popup.addChildEx(box, kPasswordBoxPlace);
    awaitYesNo({.yes = {this, [this, box] { httpRequestChangePassword(box->text()); }}});

    // At each change: an error that covers the popup ends the editing without a word.
    const auto validate = [&popup](const std::string& typed) {
        popup.setSelectEnable(0, isValidPassword(typed));
    };
    validate(box->text());
    box->onChange({this, validate});
}

void StatusView::httpRequestChangePassword(const std::string& password)
{
    _user.settingUpdate.send({{SettingColumn::Password, password}});
    connecting(this).until([this] { return _user.settingUpdate.check(); }).then([this, password] {
        httpResponseChangePassword(password);
    });
}

void StatusView::httpResponseChangePassword(const std::string& password)
{
    _user.settings.password = password;
    _password->setString(password);
    showChangePasswordSuccessPopup();
}

void StatusView::showChangePasswordSuccessPopup()
{
    openRaisedMessage(popupText("PasswordChange"));
    awaitClose({}, PopUpButton::Return, kNoSound);
}

// --- The titles

void TitleSelect::init()
{
    addHeadline(generalText("SelectTitle"));
    addReturnButton(place::kStatusView);
    _titles.assign(_user.titles.records().begin(), _user.titles.records().end());
    const auto isInUse = [this](std::size_t index) { return _titles[index] == _user.me.titleId; };
    const auto createRow = [this, isInUse](std::size_t index) {
        return createCaptionedRow(_master.titles.find(_titles[index]).name,
                                  isInUse(index) ? "cellBg3.png" : picture::kRow);
    };
    addList({.count = [this] { return _titles.size(); },
             .create = createRow,
             .chosen = [this](std::size_t index) { chooseTitle(_titles[index]); },
             .isEnabled = std::not_fn(isInUse),
             .refused = [](std::size_t) { playSound(sound::kPress); }});
}

void TitleSelect::chooseTitle(unsigned titleId)
{
    playSound(sound::kPress);
    _user.charaUpdate.send({{CharaColumn::Title, std::to_string(titleId)}});
    connecting(this).until([this] { return _user.charaUpdate.check(); }).then([this, titleId] {
        _user.me.titleId = titleId;
        openScreen(place::kStatusView);
    });
}
