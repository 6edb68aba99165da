#include "GameLibs/PopUps/CommonPopUp.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Judgement.h"
#include "GameLibs/Core/Reply.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/Headline.h"
#include "GameLibs/Widgets/LayoutUtility.h"
#include "engine/Director.h"
#include "engine/Display.h"
#include "engine/Log.h"
#include "engine/Sprite.h"

using namespace engine;

namespace {

// The general texts of the buttons, in the order of their numbers.
constexpr std::string_view kCaptions =
    "Decision Return Use Cancel Release GameTitle Revive Leave Next Apply Retire Retry "
    "Update Refine Sale Equipment BuyStone Summon10 Summon1 Compose MonsterBoxExtend "
    "WatchTutorial Skip BuyStone Accept Reject RemoveUnion RemoveRequest Close SortAtk "
    "SortDef Trade PartyOrganization GotoMake GotoLand GotoSummon GotoUnion GotoInfo "
    "GotoAdventure Purchase Again TicketSummon GotoMyRoom FavoriteAdd FavoriteRemove "
    "Extension Summon11 Resumption";

constexpr int kPopUpZ = 127;
constexpr std::uint8_t kDarkness = 200;
constexpr int kFrameZ = 127;
constexpr float kFrameAboveMiddle = 32;
constexpr float kFrameMargin = 14;

constexpr float kFirstButton = 132;  // below the frame's middle
constexpr float kButtonDistance = 70;
constexpr float kTouchedScale = 1.05f;
constexpr Color kDisabled{166, 166, 166};

// The list of stones: two columns of cells, and the way out below them.
constexpr float kCellMargin = 10;
constexpr float kCellTextMiddle = 0.65f;
constexpr float kLeaveShopHeight = 30;

constexpr Vec kFigurePlace{160, 95};
constexpr float kBarSeconds = 1;

constexpr int kUnknownCode = 999;  // shown for an error without a code

std::string_view captionOf(PopUpButton kind)
{
    if (kind == PopUpButton::LeaveShop) kind = PopUpButton::Cancel;
    return Row(kCaptions, " ").text(static_cast<std::size_t>(kind) - 1);
}

void fillCell(Sprite& cell, int index, const SettlementData::Product& product)
{
    const auto write = [&cell](const std::string& text, float size, float height) {
        const auto label = ExLabel::create(text, yellowText(size));
        label->setPosition(cell.size().width * kCellTextMiddle, cell.size().height * height);
        cell.add(label);
    };
    Sprite* const stones =
        cell.add(Sprite::create("buttonBuyStone" + std::to_string(index) + ".png"));
    if (stones) stones->setPosition(stones->size().width / 2 + 2, cell.size().height / 2);
    write("×" + CPPMyStd::createNumberWithComma(product.stones), 14, 0.68f);
    write(generalText("PriceUnit") + CPPMyStd::createNumberWithComma(product.price), 13, 0.32f);
}

}  // namespace

CommonPopUp& CommonPopUp::getInstance()
{
    static const auto popup = make<CommonPopUp>();
    return *popup;
}

CommonPopUp::CommonPopUp() : ColorLayer(kBlack, kDarkness)
{
    _frame = add(make<Sprite>(Texture::load("popupBg.png")), kFrameZ);
    setFramePositionDefault();
}

void CommonPopUp::init()
{
    log("CommonPopupInit");
    setSize(display().windowSize());
    reset();
    popupCleanUp();
}

// --- Opening and closing

void CommonPopUp::popupSafeCreate()
{
    const bool wasOpen = _state != Closed;
    reset();
    popupCleanUp();
    _state = wasOpen ? Recreated : Created;
    // At once, or another touch could reach the screen before the next frame.
    if (_root && parent() != _root.get()) _root->add(Ref<CommonPopUp>(this), kPopUpZ);
}

void CommonPopUp::setFlag(State state)
{
    if (state != Created || _state != Open) _state = state;
}

void CommonPopUp::tellPressed()
{
    if (_pressed == PopUpButton::None || !_onPress) return;
    const Call<PopUpButton> call = std::exchange(_onPress, {});
    const PopUpButton pressed = _pressed;
    setFlag(Handled);
    call(pressed);
}

void CommonPopUp::resetStart()
{
    _pressed = PopUpButton::None;
    if (!isRunning()) {  // nothing would shrink
        reset();
        return;
    }
    _state = Closing;
    _frame->run(sequence(LayoutUtility::popOut(), call(this, [this] { reset(); })));
    for (const Button& button : _buttons) {
        button.node->run(LayoutUtility::popOut());
    }
}

void CommonPopUp::reset()
{
    _figure = nullptr;
    _frame->stopActions();
    _frame->removeAll();
    _frame->setOpacity(255);
    _frame->setScale(1);
    setFramePositionDefault();
    for (const Button& button : std::exchange(_buttons, {})) {
        remove(button.node);
    }
    _touched = -1;
    _onPress = {};
    _errorShown = false;
    _versionUpShown = false;
    _purchaseResult = NoPurchase;
    _state = Emptied;
}

void CommonPopUp::popupCleanUp()
{
    ignoreTouches();
    _touchPoint = {};
    _touched = -1;
    _pressed = PopUpButton::None;
    _state = Closed;
}

// --- Content

void CommonPopUp::setFramePositionDefault()
{
    setFramePosition(size().width / 2, size().height / 2 + kFrameAboveMiddle);
}

void CommonPopUp::addChildEx(const Ref<Node>& node, Vec place, bool centred)
{
    if (!node) return;
    const Vec middle{_frame->size().width / 2, _frame->size().height / 2};
    _frame->add(node)->setPosition(centred ? middle + place : place);
    LayoutUtility::popIn(*_frame);
    receiveTouches(priority::kPopup, true);
}

Vec CommonPopUp::buttonPlace(std::size_t index) const
{
    return {size().width / 2,
            _frame->position().y - kFirstButton - static_cast<float>(index) * kButtonDistance};
}

void CommonPopUp::createButtonPos(Vec offset, const std::vector<PopUpButton>& kinds)
{
    for (const Button& button : std::exchange(_buttons, {})) {
        remove(button.node);
    }
    _touched = -1;
    for (const PopUpButton kind : kinds) {
        addCaptioned(kind, buttonPlace(_buttons.size()) + offset);
    }
    receiveTouches(priority::kPopup, true);
}

Sprite* CommonPopUp::addButton(const char* image, PopUpButton kind, Vec place)
{
    Sprite* const button = add(make<Sprite>(Texture::load(image)));
    button->setPosition(place);
    LayoutUtility::popIn(*button);
    _buttons.push_back({button, kind});
    return button;
}

void CommonPopUp::addCaptioned(PopUpButton kind, Vec place)
{
    Sprite* const button = addButton("cellBg.png", kind, place);
    const Size size = button->size();
    button->add(ExLabel::create(generalText(captionOf(kind)), purpleText(18)))
        ->setPosition(size.width / 2, size.height / 2);

    const bool summonsMany = kind == PopUpButton::Summon10 || kind == PopUpButton::Summon11;
    if (!summonsMany || !std::exchange(GameData::getInstance().summonBadge, false)) return;
    Sprite* const badge = button->add(Sprite::create("gachaSRDecision.png"));
    if (badge) badge->setPosition(size.width / 2, size.height - badge->size().height / 2);
}

void CommonPopUp::setButtonPosSet(std::size_t index, float right, float down)
{
    if (index < _buttons.size())
        _buttons[index].node->setPosition(buttonPlace(index) + Vec{right, -down});
}

void CommonPopUp::setSelectEnable(std::size_t index, bool enabled)
{
    if (index >= _buttons.size()) return;
    Button& button = _buttons[index];
    button.enabled = enabled;
    const Color color = enabled ? kWhite : kDisabled;
    button.node->setColor(color);
    for (const Ref<Node>& child : button.node->children()) {
        if (dynamic_cast<Sprite*>(child.get())) child->setColor(color);
    }
}

Node* CommonPopUp::button(std::size_t index) const
{
    return index < _buttons.size() ? _buttons[index].node : nullptr;
}

// --- Ready-made popups

void CommonPopUp::createMessage(const std::string& text, const std::vector<PopUpButton>& buttons,
                                const TextStyle& style, Vec place)
{
    popupSafeCreate();
    const auto label = ExLabel::createWithStyle(text, style);
    LayoutUtility::fitWidth(*label, _frame->size().width - 2 * kFrameMargin);
    addChildEx(label, place);
    createButton(buttons);
}

void CommonPopUp::createConnectError(int code, const std::string& message)
{
    const std::vector<PopUpButton> buttons{PopUpButton::Retry, PopUpButton::GameTitle};
    if (code == kNoAnswer) {
        createMessage(popupText("ConnectUnknownError"), buttons, whiteText(11), {0, 20});
    } else {
        const std::string shown = std::to_string(code == 0 ? kUnknownCode : code);
        createMessage(CPPMyStd::strReplace(popupText("ConnectError"), "%convert%", shown), buttons,
                      whiteText(14));
    }
    if (!message.empty())
        addChildEx(ExLabel::create(message, {12, kBlack, kWhite}), {120, 20}, false);
    _errorShown = true;
}

void CommonPopUp::createNewVersion()
{
    log("バージョンアップ作成");
    createMessage(popupText("VersionUp"), {PopUpButton::Update, PopUpButton::GameTitle},
                  whiteText(14));
    _errorShown = true;  // nothing else matters until then
    _versionUpShown = true;
}

void CommonPopUp::createLimitEnd()
{
    createMessage(popupText("LimitEnd"), {PopUpButton::Close}, whiteText(13));
    _errorShown = true;
}

void CommonPopUp::createGuestReward(int amount)
{
    createMessage(popupText("GuestReward"), {PopUpButton::Close}, whiteText(13), {0, 45});
    addChildEx(Sprite::create("itemIconCoin1.png"), {90, 90}, false);
    addChildEx(ExLabel::create(std::to_string(amount), yellowText(14)), {150, 90}, false);
    _errorShown = true;
}

void CommonPopUp::createTutorailPopup(const Ref<Sprite>& page, TutorialButtons buttons)
{
    popupSafeCreate();
    addChildEx(page);
    switch (buttons) {
        case TutorialButtons::ReturnNext:
            return createButton({PopUpButton::Return, PopUpButton::Next});
        case TutorialButtons::Next:
            return createButton({PopUpButton::Next});
        case TutorialButtons::ReturnClose:
            return createButton({PopUpButton::Return, PopUpButton::Close});
        case TutorialButtons::Close:
            return createButton({PopUpButton::Close});
    }
}

void CommonPopUp::createSpecialBuy(const std::vector<SettlementData::Product>& products)
{
    popupSafeCreate();
    _frame->setOpacity(0);
    addChildEx(Headline::create(generalText("BuyStone")),
               {_frame->size().width / 2, _frame->size().height}, false);

    for (std::size_t i = 0; i < products.size(); ++i) {
        const auto kind = static_cast<int>(PopUpButton::FirstProduct) + static_cast<int>(i);
        if (kind > static_cast<int>(PopUpButton::LastProduct)) break;
        if (products[i].stones == 0) continue;
        Sprite* const cell = addButton("smallCell.png", static_cast<PopUpButton>(kind), {});
        const Size cellSize = cell->size();
        cell->setPosition(
            size().width / 2 * static_cast<float>(i % 2) + kCellMargin + cellSize.width / 2,
            size().height / 2 + cellSize.height * (1 - 1.5f * static_cast<float>(i / 2)));
        fillCell(*cell, static_cast<int>(i), products[i]);
    }
    addCaptioned(PopUpButton::LeaveShop, {size().width / 2, kLeaveShopHeight});
}

// --- The connecting popup

void CommonPopUp::createConnecting()
{
    addFigure(RunningFigure::create());
}

void CommonPopUp::createProgressConnecting()
{
    addFigure(RunningFigure::createFilling());
    _figure->fillTo(100, kBarSeconds);
}

void CommonPopUp::addFigure(const Ref<RunningFigure>& figure)
{
    popupSafeCreate();
    addChildEx(ExLabel::create(popupText("NowConnect"), whiteText(11)));
    addChildEx(figure, kFigurePlace, false);
    _figure = figure.get();
}

// --- Touches

void CommonPopUp::onEnter()
{
    director().cancelTouches();
}

bool CommonPopUp::touchBegan(const Touch& touch)
{
    if (_state != Open || _touched >= 0) return true;
    _touchPoint = touch.position;
    for (std::size_t i = 0; i < _buttons.size(); ++i) {
        const Button& button = _buttons[i];
        if (!button.enabled || !button.node->holds(touch.position)) continue;
        _touched = static_cast<int>(i);
        _finger = touch.finger;
        button.node->setScale(kTouchedScale);
        break;
    }
    return true;
}

void CommonPopUp::touchMoved(const Touch& touch)
{
    if (_touched < 0 || touch.finger != _finger) return;
    const Button& button = _buttons[_touched];
    if (!button.enabled || !button.node->holds(touch.position)) letGo();
}

void CommonPopUp::touchEnded(const Touch& touch)
{
    touchMoved(touch);
    if (_touched < 0 || touch.finger != _finger) return;
    if (_state == Open) _pressed = _buttons[_touched].kind;  // else the popup was handled meanwhile
    letGo();
}

void CommonPopUp::touchCancelled(const Touch& touch)
{
    if (_touched >= 0 && touch.finger == _finger) letGo();
}

void CommonPopUp::letGo()
{
    _buttons[_touched].node->setScale(1);
    _touched = -1;
}
