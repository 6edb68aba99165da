#include "GameLibs/PopUps/CommonPopUp.h"

#include <algorithm>

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/Core/Judgement.h"
#include "GameLibs/Core/Reply.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/Headline.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Director.h"
#include "engine/Display.h"
#include "engine/Log.h"
#include "engine/Sprite.h"
#include "engine/TextBox.h"

using namespace engine;

namespace {

// The keys of the buttons' general texts, in the order of PopUpButton.
constexpr const char* kCaptionKeys[] = {"Decision",      "Return",      "Use",
                                        "Cancel",        "Release",     "GameTitle",
                                        "Revive",        "Leave",       "Next",
                                        "Apply",         "Retire",      "Retry",
                                        "Update",        "Refine",      "Sale",
                                        "Equipment",     "BuyStone",    "Summon10",
                                        "Summon1",       "Compose",     "MonsterBoxExtend",
                                        "WatchTutorial", "Skip",        "BuyStone",
                                        "Accept",        "Reject",      "RemoveUnion",
                                        "RemoveRequest", "Close",       "SortAtk",
                                        "SortDef",       "Trade",       "PartyOrganization",
                                        "GotoMake",      "GotoLand",    "GotoSummon",
                                        "GotoUnion",     "GotoInfo",    "GotoAdventure",
                                        "Purchase",      "Again",       "TicketSummon",
                                        "GotoMyRoom",    "FavoriteAdd", "FavoriteRemove",
                                        "Extension",     "Summon11",    "Resumption"};
static_assert(std::size(kCaptionKeys) == static_cast<std::size_t>(PopUpButton::Resumption));

constexpr int kPopupZ = 127;
// Before dialogues, which may begin behind an open popup. The popup's content has the same
// priority, and is asked first.
constexpr int kTouchPriority = priority::kPopup - 1;
constexpr std::uint8_t kDarkness = 200;
constexpr int kFrameZ = 127;
constexpr float kFrameAboveMiddle = 32;
constexpr float kFrameMargin = 14;  // left and right of a message

constexpr float kFirstButtonDrop = 132;  // below the frame's middle
constexpr float kButtonDistance = 70;
constexpr float kTouchedScale = 1.05f;
constexpr Color kDisabledColor{166, 166, 166};

// The list of stones: two columns of cells, and Cancel below them.
constexpr float kCellMargin = 10;
constexpr float kCellRowDistance = 1.5f;  // cell heights
constexpr float kHeapMargin = 2;
constexpr Vec kCountPart{0.65f, 0.68f};  // of the cell's size
constexpr Vec kPricePart{0.65f, 0.32f};
constexpr float kLeaveShopY = 30;

// From the frame's lower left corner.
constexpr Vec kFigurePlace{160, 95};
constexpr Vec kServerMessagePlace{120, 20};
constexpr Vec kRewardCoinPlace{90, 90};
constexpr Vec kRewardAmountPlace{150, 90};

constexpr float kUnknownErrorLift = 20;
constexpr float kBarSeconds = 1;

constexpr int kUnknownCode = 999;  // shown for an error without a code

const char* captionKeyOf(PopUpButton kind)
{
    if (kind == PopUpButton::LeaveShop) kind = PopUpButton::Cancel;
    const std::size_t index = static_cast<std::size_t>(kind) - 1;
    return index < std::size(kCaptionKeys) ? kCaptionKeys[index] : "";
}

void fillCell(Sprite& cell, int index, const SettlementData::Product& product)
{
    using CPPMyStd::createNumberWithComma;
    addPicture(cell, "buttonBuyStone" + std::to_string(index) + ".png",
               {kHeapMargin, cell.size().height / 2}, pivot::kLeft);
    addLabel(cell, "×" + createNumberWithComma(product.stones), yellowText(14),
             LayoutUtility::placeOn(cell, kCountPart));
    addLabel(cell, generalText("PriceUnit") + createNumberWithComma(product.price), yellowText(13),
             LayoutUtility::placeOn(cell, kPricePart));
}

}  // namespace

CommonPopUp& CommonPopUp::getInstance()
{
    static const auto popup = make<CommonPopUp>();
    return *popup;
}

CommonPopUp::CommonPopUp() : ColorLayer(kBlack, kDarkness)
{
    addFrame();
}

void CommonPopUp::addFrame()
{
    _page.frame = createPicture(picture::kPanel);
    add(_page.frame, kFrameZ);
    setFramePositionDefault();
}

void CommonPopUp::init()
{
    log("CommonPopupInit");
    _covered.clear();
    setSize(display().windowSize());
    reset();
    popupCleanUp();
}

// --- Opening and closing

void CommonPopUp::popupSafeCreate()
{
    repeatFailed();
    const bool wasOpen = _state != Closed;
    reset();
    popupCleanUp();
    _state = wasOpen ? Recreated : Created;
    // The popup is added at once, or another touch could reach the screen before the next frame.
    if (_root && parent() != _root.get()) _root->add(Ref<CommonPopUp>(this), kPopupZ);
}

void CommonPopUp::cover()
{
    const bool awaitsAnswer = _state == Created || _state == Recreated || _state == Open;
    if (!awaitsAnswer || (_page.buttons.empty() && !_page.onPress)) return;
    if (_touched >= 0) letGo();
    _page.frame->removeFromParent(false);
    for (const Button& button : _page.buttons) {
        button.node->removeFromParent(false);
    }
    _covered.push_back(std::exchange(_page, {}));
    addFrame();
}

// Brings back what cover() has put aside last.
void CommonPopUp::uncover()
{
    reset();
    remove(_page.frame.get());
    _page = std::move(_covered.back());
    _covered.pop_back();
    add(_page.frame, kFrameZ);
    for (const Button& button : _page.buttons) {
        add(button.node);
    }
    _state = Recreated;
}

bool CommonPopUp::isErrorShown() const
{
    return _page.isError || std::ranges::any_of(_covered, &Page::isError);
}

// An error can go without Retry: another popup takes its place, or it only has Close.
void CommonPopUp::repeatFailed() const
{
    if (_page.isError) HttpConnection::getInstance().connectRetry(false);
}

void CommonPopUp::setFlag(State state)
{
    if (state != Created || _state != Open) _state = state;
}

bool CommonPopUp::tellPressed()
{
    if (_pressed == PopUpButton::None || !_page.onPress) return false;
    const Call<PopUpButton> call = *std::exchange(_page.onPress, std::nullopt);
    const PopUpButton pressed = _pressed;
    setFlag(Handled);
    call(pressed);
    return true;
}

void CommonPopUp::resetStart()
{
    repeatFailed();
    _pressed = PopUpButton::None;
    if (covers()) return uncover();
    if (!isRunning()) {  // off the screen no action would run
        reset();
        return;
    }
    _state = Closing;
    _page.frame->run(sequence(LayoutUtility::popOut(), call(this, [this] { reset(); })));
    for (const Button& button : _page.buttons) {
        button.node->run(LayoutUtility::popOut());
    }
}

void CommonPopUp::reset()
{
    _figure = nullptr;
    _page.frame->stopActions();
    _page.frame->removeAll();
    _page.frame->setOpacity(255);
    _page.frame->setScale(1);
    setFramePositionDefault();
    removeButtons();
    _page.onPress.reset();
    _page.isError = _page.isVersionUp = false;
    _page.purchaseResult = NoPurchase;
    _state = Emptied;
}

void CommonPopUp::popupCleanUp()
{
    ignoreTouches();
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
    addAt(*_page.frame, node, centred ? middleOf(*_page.frame) + place : place);
    LayoutUtility::popIn(*_page.frame);
    receiveTouches(kTouchPriority, true);
}

Vec CommonPopUp::buttonPlace(std::size_t index) const
{
    return {size().width / 2, _page.frame->position().y - kFirstButtonDrop -
                                  static_cast<float>(index) * kButtonDistance};
}

void CommonPopUp::createButtonPos(Vec offset, const std::vector<PopUpButton>& kinds)
{
    removeButtons();
    for (const PopUpButton kind : kinds) {
        addCaptioned(kind, buttonPlace(_page.buttons.size()) + offset);
    }
    receiveTouches(kTouchPriority, true);
}

void CommonPopUp::removeButtons()
{
    for (const Button& button : std::exchange(_page.buttons, {})) {
        remove(button.node.get());
    }
    _touched = -1;
}

Sprite* CommonPopUp::addButton(const char* image, PopUpButton kind, Vec place)
{
    Sprite* const button = addPicture(*this, image, place);
    LayoutUtility::popIn(*button);
    _page.buttons.push_back({Ref<Node>(button), kind});
    return button;
}

void CommonPopUp::addCaptioned(PopUpButton kind, Vec place)
{
    Sprite* const button = addButton(picture::kRow, kind, place);
    addLabel(*button, generalText(captionKeyOf(kind)), purpleText(18), middleOf(*button));
}

void CommonPopUp::setButtonPosSet(std::size_t index, float right, float down)
{
    if (index < _page.buttons.size())
        _page.buttons[index].node->setPosition(buttonPlace(index) + Vec{right, -down});
}

void CommonPopUp::setSelectEnable(std::size_t index, bool enabled)
{
    if (index >= _page.buttons.size()) return;
    Button& button = _page.buttons[index];
    button.enabled = enabled;
    const Color color = enabled ? kWhite : kDisabledColor;
    button.node->setColor(color);
    for (const Ref<Node>& child : button.node->children()) {
        if (dynamic_cast<Sprite*>(child.get())) child->setColor(color);
    }
}

Node* CommonPopUp::button(std::size_t index) const
{
    return index < _page.buttons.size() ? _page.buttons[index].node.get() : nullptr;
}

// --- Ready-made popups

void CommonPopUp::createMessage(const std::string& text, const std::vector<PopUpButton>& buttons,
                                const TextStyle& style, Vec place)
{
    popupSafeCreate();
    const auto label = ExLabel::createWithStyle(text, style);
    LayoutUtility::fitWidth(*label, _page.frame->size().width - 2 * kFrameMargin);
    addChildEx(label, place);
    createButton(buttons);
}

void CommonPopUp::createConnectError(int code, const std::string& message)
{
    const std::vector<PopUpButton> buttons{PopUpButton::Retry, PopUpButton::GameTitle};
    if (code == kNoReply) {
        createMessage(popupText("ConnectUnknownError"), buttons, whiteText(11),
                      {0, kUnknownErrorLift});
    } else {
        const std::string shown = std::to_string(code == 0 ? kUnknownCode : code);
        createMessage(CPPMyStd::strReplace(popupText("ConnectError"), "%convert%", shown), buttons,
                      whiteText(14));
    }
    if (!message.empty())
        addChildEx(ExLabel::create(message, {12, kBlack, kWhite}), kServerMessagePlace, false);
    _page.isError = true;
}

void CommonPopUp::createNewVersion()
{
    log("バージョンアップ作成");
    createMessage(popupText("VersionUp"), {PopUpButton::Update, PopUpButton::GameTitle},
                  whiteText(14));
    _page.isError = true;  // no error popup may replace this one
    _page.isVersionUp = true;
}

void CommonPopUp::createLimitEnd()
{
    createMessage(popupText("LimitEnd"), {PopUpButton::Close}, whiteText(13));
    _page.isError = true;
}

void CommonPopUp::createGuestReward(int amount)
{
    createMessage(popupText("GuestReward"), {PopUpButton::Close}, whiteText(13));
    addChildEx(createPicture("itemIconCoin1.png"), kRewardCoinPlace, false);
    addChildEx(ExLabel::create(std::to_string(amount), yellowText(14)), kRewardAmountPlace, false);
    _page.isError = true;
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
    _page.frame->setOpacity(0);
    addChildEx(Headline::create(generalText("BuyStone")),
               {_page.frame->size().width / 2, _page.frame->size().height}, false);

    for (std::size_t i = 0; i < products.size(); ++i) {
        const auto kind = static_cast<int>(PopUpButton::FirstProduct) + static_cast<int>(i);
        if (kind > static_cast<int>(PopUpButton::LastProduct)) break;
        if (products[i].stones == 0) continue;
        Sprite* const cell = addButton(picture::kSmallButton, static_cast<PopUpButton>(kind), {});
        const Size cellSize = cell->size();
        cell->setPosition(
            size().width / 2 * static_cast<float>(i % 2) + kCellMargin + cellSize.width / 2,
            size().height / 2 +
                cellSize.height * (1 - kCellRowDistance * static_cast<float>(i / 2)));
        fillCell(*cell, static_cast<int>(i), products[i]);
    }
    addCaptioned(PopUpButton::LeaveShop, {size().width / 2, kLeaveShopY});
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

// Takes over the frame of a wait that is shown already, where any other popup pops in anew.
void CommonPopUp::addFigure(const Ref<RunningFigure>& figure)
{
    const bool followsWait = (_state == Open || _state == Handled) && _page.buttons.empty();
    popupSafeCreate();
    addChildEx(ExLabel::create(popupText("NowConnect"), whiteText(11)));
    addChildEx(figure, kFigurePlace, false);
    _figure = figure.get();
    if (!followsWait) return;
    _page.frame->stopActions();
    _page.frame->setScale(1);
}

// --- Touches

void CommonPopUp::onEnter()
{
    director().cancelTouches();
    director().ignoreSecondTap();
    stopTyping();
}

bool CommonPopUp::touchBegan(const Touch& touch)
{
    if (_state != Open || _touched >= 0) return true;
    for (std::size_t i = 0; i < _page.buttons.size(); ++i) {
        const Button& button = _page.buttons[i];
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
    const Button& button = _page.buttons[_touched];
    if (!button.enabled || !button.node->holds(touch.position)) letGo();
}

void CommonPopUp::touchEnded(const Touch& touch)
{
    touchMoved(touch);
    if (_touched < 0 || touch.finger != _finger) return;
    if (_state == Open) {  // else the popup was handled meanwhile
        _pressed = _page.buttons[_touched].kind;
        // It could press what comes next, on a popup or a screen. Pages turn as fast as the finger.
        if (_pressed != PopUpButton::Next) director().ignoreSecondTap();
    }
    letGo();
}

void CommonPopUp::touchCancelled(const Touch& touch)
{
    if (_touched >= 0 && touch.finger == _finger) letGo();
}

void CommonPopUp::letGo()
{
    _page.buttons[_touched].node->setScale(1);
    _touched = -1;
}
