#pragma once

#include <string>
#include <vector>

#include "GameLibs/GameData/SettlementData.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/Widgets/RunningFigure.h"
#include "GameLibs/Widgets/TextStyle.h"
#include "engine/Call.h"
#include "engine/Node.h"

// The one popup of the game: a frame over the darkened screen, with up to seven buttons below it.
// Nothing behind it can be touched.
//
//     CommonPopUp& popup = CommonPopUp::getInstance();
//     popup.createMessage(popupText("SaleCheck"), {PopUpButton::Sale, PopUpButton::Cancel});
//     popup.onPress({this, [this](PopUpButton pressed) {
//         if (pressed == PopUpButton::Sale) sell();
//     }});
//
// After a press it closes, unless the screen opens the next one. A screen that wants it to stay
// looks once a frame at what was pressed(), and says itself when that is Handled.
//
// To wait for the server behind it, see Connecting.h.
class CommonPopUp : public engine::ColorLayer
{
public:
    // Driven by PopUpDriver, which shows what was created and takes away what was handled.
    enum State {
        Closed,
        Created,
        Recreated,  // in place of an open one
        Open,       // its buttons can be pressed
        Handled,    // the screen has acted on the pressed button
        Closing,
        Emptied
    };

    static CommonPopUp& getInstance();
    CommonPopUp();

    // --- What the player does with it

    // For the popup that is open, and no later one.
    void onPress(engine::Call<PopUpButton> call) { _onPress = std::move(call); }
    // None again once the popup was handled.
    PopUpButton pressed() const { return _pressed; }
    // Where the last finger on it came down, in the window.
    engine::Vec touchPoint() const { return _touchPoint; }
    // An open popup stays open when it is said to be created.
    void setFlag(State state);
    State state() const { return _state; }

    // --- Content

    // Makes room for new content. Ready-made popups do so by themselves.
    void popupSafeCreate();
    // Puts something into the frame, which pops up; the place counts from the frame's middle, or
    // from its lower left corner. Nothing is added when there is nothing.
    void addChildEx(const engine::Ref<engine::Node>& node, engine::Vec place = {},
                    bool centred = true);
    engine::Node& frame() { return *_frame; }
    void setFramePosition(float x, float y) { _frame->setPosition(x, y); }
    void setFramePositionDefault();

    // Buttons one below the other, from under the frame on. They replace those there are.
    void createButton(const std::vector<PopUpButton>& kinds, engine::Vec offset = {});
    // Counts from where the button stands by itself, to the right and down.
    void setButtonPosSet(std::size_t index, float right, float down);
    void setSelectEnable(std::size_t index, bool enabled);

    // --- Ready-made popups. Each takes the place of whatever is open.

    // A text with its buttons: what most popups are. The place counts from the frame's middle.
    void createMessage(const std::string& text, const std::vector<PopUpButton>& buttons,
                       const TextStyle& style = whiteText(11), engine::Vec place = {});
    void createConnectError(int code, const std::string& message);
    void createNewVersion();
    void createLimitEnd();
    void createGuestReward(int amount);

    enum class TutorialButtons { ReturnNext, Next, ReturnClose, Close };
    void createTutorailPopup(const engine::Ref<engine::Sprite>& page, TutorialButtons buttons);

    // The list of stones to buy, by the product's number; those without stones aren't offered. What
    // comes of a purchase is kept until the popup has closed.
    enum PurchaseResult { NoPurchase, Bought, NotBought };
    void createSpecialBuy(const std::vector<SettlementData::Product>& products);
    void setPurchaseResult(PurchaseResult result) { _purchaseResult = result; }
    PurchaseResult purchaseResult() const { return _purchaseResult; }

    // The figure that runs while the server is asked, alone or filling up like a bar.
    void createConnecting();
    void createProgressConnecting();
    // Lets the bar run up to a mark, and answers whether it has got there. There it waits for a
    // higher one.
    bool controlProgress(float mark) { return !_figure || _figure->controlProgress(mark); }
    bool isConnecting() const { return _figure != nullptr; }
    bool hasProgress() const { return _figure && _figure->hasProgress(); }

    // --- For the server link

    bool isErrorShown() const { return _errorShown; }
    bool isVersionUpShown() const { return _versionUpShown; }
    void errorIsOver() { _errorShown = false; }

    // --- For the root layer and its PopUpDriver

    // As at the start of the game, whatever was open.
    void init();
    // Where it lies above all else, for as long as there is something to show.
    void showOn(engine::Node* root) { _root = root; }
    void tellPressed();
    void forgetPressed() { _pressed = PopUpButton::None; }
    // The steps of closing: it shrinks, is emptied, and forgets what was pressed.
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
        engine::Node* node;
        PopUpButton kind;
        bool enabled = true;
    };

    engine::Sprite* addButton(const char* image, PopUpButton kind, engine::Vec place);
    void addCaptioned(PopUpButton kind, engine::Vec place);
    engine::Vec buttonPlace(std::size_t index) const;
    void letGo();
    void addFigure(const engine::Ref<RunningFigure>& figure);

    engine::Weak<engine::Node> _root;
    State _state = Closed;
    engine::Sprite* _frame = nullptr;
    std::vector<Button> _buttons;
    PopUpButton _pressed = PopUpButton::None;
    engine::Call<PopUpButton> _onPress;

    int _touched = -1;  // the button under the finger
    int _finger = 0;
    engine::Vec _touchPoint;

    PurchaseResult _purchaseResult = NoPurchase;
    bool _errorShown = false;
    bool _versionUpShown = false;

    RunningFigure* _figure = nullptr;
};
