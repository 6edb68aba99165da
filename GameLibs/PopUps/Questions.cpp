#include "GameLibs/PopUps/Questions.h"

#include <utility>

#include "GameLibs/PopUps/CommonPopUp.h"

using namespace engine;

void askYesNo(const std::string& question, YesNo answers)
{
    CommonPopUp::getInstance().createMessage(question, {});
    awaitYesNo(std::move(answers));
}

void awaitYesNo(YesNo answers)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createButton({answers.yesButton, answers.noButton});
    popup.onPress({&popup, [answers = std::move(answers)](PopUpButton pressed) {
                       const bool isYes = pressed == answers.yesButton;
                       playSound(isYes ? answers.yesSound : sound::kCancel);
                       (isYes ? answers.yes : answers.no)();
                   }});
}

void showNotice(const std::string& text, Call<> closed, PopUpButton button)
{
    CommonPopUp::getInstance().createMessage(text, {});
    awaitClose(std::move(closed), button);
}

void awaitClose(Call<> closed, PopUpButton button)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.createButton({button});
    popup.onPress({&popup, [closed = std::move(closed)](PopUpButton) {
                       playSound(sound::kCancel);
                       closed();
                   }});
}
