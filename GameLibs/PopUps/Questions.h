#pragma once

#include <functional>
#include <string>

#include "GameLibs/Core/Sounds.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/Widgets/TextStyle.h"
#include "engine/Call.h"
#include "engine/Node.h"

// The things that screens mostly do with the shared popup, each with its sounds. The popup closes
// after the press, unless the call opens the next one.

// In place of a sound, for a silent button.
inline constexpr const char* kNoSound = nullptr;

// How a popup's text is written. `place` counts from the frame's middle.
struct PopUpText
{
    TextStyle style = whiteText(11);
    engine::Vec place = {};
};

struct YesNo
{
    engine::Call<> yes;
    engine::Call<> no = {};
    PopUpButton yesButton = PopUpButton::Decision;
    PopUpButton noButton = PopUpButton::Cancel;
    const char* yesSound = sound::kConfirm;
};

//     askYesNo(popupText("SaleCheck"), {.yes = {this, [this] { sell(); }}});
void askYesNo(const std::string& question, YesNo answers, const PopUpText& look = {});
// Puts the two buttons under content that the screen has laid out itself (popupSafeCreate(),
// addChildEx()).
void awaitYesNo(YesNo answers);

// Shows a message with one button that closes it.
void showNotice(const std::string& text, engine::Call<> closed = {},
                PopUpButton button = PopUpButton::Close, const char* closingSound = sound::kCancel,
                const PopUpText& look = {});
// Puts that button under content that the screen has laid out itself.
void awaitClose(engine::Call<> closed = {}, PopUpButton button = PopUpButton::Close,
                const char* closingSound = sound::kCancel);

// Pages that the player reads one after the other.
struct PopUpPages
{
    std::size_t count;
    // Puts a page and its buttons into the popup. `onward` is Next, or Close on the last page.
    std::function<void(std::size_t page, PopUpButton onward)> show;
    std::function<void()> closed;  // called after the last page
    const char* turningSound = sound::kPress;
    const char* closingSound = sound::kCancel;
};
// A page may also have Return, which turns back, and Close, which goes on like Next. No function is
// called once `screen` has gone.
void showPages(const engine::Object* screen, const PopUpPages& pages);

// --- Content for awaitYesNo() and awaitClose()

// Opens the popup empty, and returns a node of the frame's size to lay the content out on.
engine::Node& openPopupPage();
// Opens the popup with this content, `offset` points from the frame's middle.
CommonPopUp& openPopupWith(const engine::Ref<engine::Node>& content, engine::Vec offset = {});
// Opens the popup with a text at 70 % of the frame's height.
void openRaisedMessage(const std::string& text);
