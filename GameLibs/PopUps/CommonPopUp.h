#pragma once

#include <optional>
#include <string>
#include <vector>

#include "GameLibs/GameData/SettlementData.h"
#include "GameLibs/Widgets/RunningFigure.h"
#include "GameLibs/Widgets/TextStyle.h"
#include "engine/Call.h"
#include "engine/Node.h"

enum class PopUpButton;  // PopUpButton.h

// The one popup of the game: a frame over the darkened screen, with up to seven buttons below it.
// Nothing behind the popup can be touched.
//
//     CommonPopUp& popup = CommonPopUp::getInstance();
//     popup.createMessage(popupText("SaleCheck"), {PopUpButton::Sale, PopUpButton::Cancel});
//     popup.onPress({this, [this](PopUpButton pressed) {
//         if (pressed == PopUpButton::Sale) sell();
//     }});
//
// The popup closes after a press, unless the call opens the next one.
//
// To wait for the server behind the popup, see Connecting.h.
class CommonPopUp : public engine::ColorLayer
{
public:
    // PopUpDriver opens a Created popup and closes a Handled one.
    enum State {
        Closed,
        Created,
        Recreated,  // created in place of an open popup
        Open,       // the buttons can be pressed
        Handled,    // the screen has acted on the pressed button
        Closing,    // frame and buttons shrink
        Emptied     // the content is gone, and the popup leaves the screen next
    };

    static CommonPopUp& getInstance();
    CommonPopUp();

    // --- Presses

    // Applies to the current popup only: set it after creating the popup.
    void onPress(engine::Call<PopUpButton> call) { _page.onPress = std::move(call); }
    // The pressed button; None before a press and after the popup was handled.
    PopUpButton pressed() const { return _pressed; }
    // Setting Created leaves an Open popup Open.
    void setFlag(State state);
    State state() const { return _state; }
    bool isClosed() const { return _state == Closed; }

    // --- Content

    // Empties and opens the popup for new content. The ready-made popups call it themselves.
    void popupSafeCreate();
    // Adds a node to the frame and pops the frame in. `place` counts from the frame's middle, or,
    // unless `centred`, from its lower left corner. A null node is ignored.
    void addChildEx(const engine::Ref<engine::Node>& node, engine::Vec place = {},
                    bool centred = true);
    engine::Node& frame() { return *_page.frame; }
    void setFramePosition(float x, float y) { _page.frame->setPosition(x, y); }
    void setFramePositionDefault();
    void liftFrame(float points)
    {
        _page.frame->setPosition(_page.frame->position() + engine::Vec{0, points});
    }

    // Replaces the buttons, which stand in a column below the frame.
    void createButton(const std::vector<PopUpButton>& kinds) { createButtonPos({}, kinds); }
    // The same with the column moved by `offset` points.
    void createButtonPos(engine::Vec offset, const std::vector<PopUpButton>& kinds);
    // Moves a button from its default place, in points.
    void setButtonPosSet(std::size_t index, float right, float down);
    void setSelectEnable(std::size_t index, bool enabled);
    // A button's picture, to add a badge to; null when there is no such button.
    engine::Node* button(std::size_t index) const;

    // Puts an open popup aside that awaits a press. It comes back as it was, with its call, once
    // the popup that is created next has closed. For popups that come by themselves, such as
    // errors.
    void cover();
    bool covers() const { return !_covered.empty(); }

    // --- Ready-made popups. Each replaces the open popup.

    // A text with buttons. `place` counts from the frame's middle.
    void createMessage(const std::string& text, const std::vector<PopUpButton>& buttons,
                       const TextStyle& style = whiteText(11), engine::Vec place = {});
    void createConnectError(int code, const std::string& message);
    void createNewVersion();
    void createLimitEnd();
    void createGuestReward(int amount);

    enum class TutorialButtons { ReturnNext, Next, ReturnClose, Close };
    void createTutorailPopup(const engine::Ref<engine::Sprite>& page, TutorialButtons buttons);

    // The list of stones to buy, by product number; products without stones are left out. The
    // purchase result is kept until the popup has closed.
    enum PurchaseResult { NoPurchase, Bought, NotBought };
    void createSpecialBuy(const std::vector<SettlementData::Product>& products);
    void setPurchaseResult(PurchaseResult result) { _page.purchaseResult = result; }
    PurchaseResult purchaseResult() const { return _page.purchaseResult; }

    // The running figure shown during a request: plain, or filling up as a progress bar.
    void createConnecting();
    void createProgressConnecting();
    // Lets the bar run up to `mark` (0 to 100) and hold there. Returns true once it has arrived.
    bool controlProgress(float mark) { return !_figure || _figure->controlProgress(mark); }
    bool isConnecting() const { return _figure != nullptr; }
    bool hasProgress() const { return _figure && _figure->hasProgress(); }

    // --- For the server link

    // Also true while another popup covers the error.
    bool isErrorShown() const;
    bool isVersionUpShown() const { return _page.isVersionUp; }
    void errorIsOver() { _page.isError = false; }

    // --- For the root layer and its PopUpDriver

    // Closes and empties the popup at once.
    void init();
    // Sets the node that the popup adds itself to while it is open.
    void showOn(engine::Node* root) { _root = root; }
    // Hands a pressed button to the call of onPress(), and returns false if there is none. The
    // popup closes even when the call's receiver is gone.
    bool tellPressed();
    void forgetPressed() { _pressed = {}; }
    // The three steps of closing: shrink, remove the content, forget the press.
    void resetStart();
    void reset();
    void popupCleanUp();

    bool touchBegan(const engine::Touch& touch) override;
    void touchMoved(const engine::Touch& touch) override;
    void touchEnded(const engine::Touch& touch) override;
    void touchCancelled(const engine::Touch& touch) override;

protected:
    void onEnter() override;

private:
    struct Button
    {
        engine::Ref<engine::Node> node;
        PopUpButton kind;
        bool enabled = true;
    };
    // What the popup shows, and what its buttons do.
    struct Page
    {
        engine::Ref<engine::Sprite> frame;
        std::vector<Button> buttons;
        std::optional<engine::Call<PopUpButton>> onPress;
        PurchaseResult purchaseResult = NoPurchase;
        bool isError = false;
        bool isVersionUp = false;
    };

    void addFrame();
    void uncover();
    void repeatFailed() const;
    engine::Sprite* addButton(const char* image, PopUpButton kind, engine::Vec place);
    void addCaptioned(PopUpButton kind, engine::Vec place);
    engine::Vec buttonPlace(std::size_t index) const;
    void removeButtons();
    void letGo();
    void addFigure(const engine::Ref<RunningFigure>& figure);

    engine::Weak<engine::Node> _root;
    State _state = Closed;
    Page _page;
    std::vector<Page> _covered;
    PopUpButton _pressed{};  // None

    int _touched = -1;  // the index of the button under the finger
    int _finger = 0;

    RunningFigure* _figure = nullptr;  // only on the connecting popup
};
