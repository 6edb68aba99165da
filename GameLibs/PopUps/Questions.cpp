#include "GameLibs/PopUps/Questions.h"

#include <utility>

using namespace engine;

void askYesNo(const std::string& question, YesNo answers, const PopUpText& look)
{
    CommonPopUp::getInstance().createMessage(question, {}, look.style, look.place);
    awaitYesNo(std::move(answers));
}

void awaitYesNo(YesNo answers)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createButton({answers.yesButton, answers.noButton});
    popup.onPress({&popup, [answers = std::move(answers)](PopUpButton pressed) {
                       const bool isYes = pressed == answers.yesButton;
                       const char* const sound = isYes ? answers.yesSound : sound::kCancel;
                       if (sound != kNoSound) playSound(sound);
                       (isYes ? answers.yes : answers.no)();
                   }});
}

void showNotice(const std::string& text, Call<> closed, PopUpButton button,
                const char* closingSound, const PopUpText& look)
{
    CommonPopUp::getInstance().createMessage(text, {}, look.style, look.place);
    awaitClose(std::move(closed), button, closingSound);
}

void awaitClose(Call<> closed, PopUpButton button, const char* closingSound)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createButton({button});
    popup.onPress({&popup, [closed = std::move(closed), closingSound](PopUpButton) {
                       if (closingSound != kNoSound) playSound(closingSound);
                       closed();
                   }});
}

Node& openPopupPage()
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.popupSafeCreate();
    const auto page = make<Node>();
    page->setSize(popup.frame().size());
    popup.addChildEx(page, {}, false);
    return *page;
}

CommonPopUp& openPopupWith(const Ref<Node>& content, Vec offset)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.popupSafeCreate();
    popup.addChildEx(content, offset);
    return popup;
}

void openRaisedMessage(const std::string& text)
{
    constexpr float kRaise = 0.2f;  // of the frame's height, above its middle
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createMessage(text, {}, whiteText(11), {0, kRaise * popup.frame().size().height});
}
