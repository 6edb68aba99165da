#pragma once

#include "Classes/Land/NameScreen.h"

class Dialog;

// A new player's first screen: a talk, the form for name and password, a second talk, and the
// choice to watch the tutorial or to skip it.
class InputName : public NameScreen
{
public:
    void init() override;

private:
    void setInputBox(engine::Node& card) override;
    void nameStored() override;
    void reportConversion() const;

    void dialogEnd();
    void dialogStart();
    void showPurpose();

    void viewTutorialSkipPopUp();
    void watchTutorial();
    void skipTutorial();
    void viewGetPopUp(const LessonCard& gift, PopUpButton onward);
    void jumpNextScene(std::function<void()> jump);

    Dialog* _dialog = nullptr;
    std::string _suggestion;  // fills the name box of the first form only
};
