#include "GameLibs/PopUps/Questions.h"

#include <utility>

using namespace engine;

namespace {

void play(const char* effect)
{
    if (effect != kNoSound) playSound(effect);
}

void showPage(const Object* screen, const PopUpPages& pages, std::size_t page)
{
    pages.show(page, page + 1 < pages.count ? PopUpButton::Next : PopUpButton::Close);
    const auto goOn = [=](PopUpButton pressed) {
        play(pressed == PopUpButton::Close ? pages.closingSound : pages.turningSound);
        const std::size_t next = pressed == PopUpButton::Return ? page - 1 : page + 1;
        if (next < pages.count) return showPage(screen, pages, next);
        pages.closed();
    };
    CommonPopUp::getInstance().onPress({screen, goOn});
}

}  // namespace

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
                       play(isYes ? answers.yesSound : sound::kCancel);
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
                       play(closingSound);
                       closed();
                   }});
}

void showPages(const Object* screen, const PopUpPages& pages)
{
    showPage(screen, pages, 0);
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
