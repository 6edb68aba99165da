#pragma once

#include "GameLibs/Common/Lesson.h"
#include "GameLibs/SubScene.h"
#include "GameLibs/Widgets/RowList.h"

// The base of the workshop's screens: the smith's greeting and the way back.
class MakeScreen : public SubScene
{
protected:
    // Shows the headline and the smith's line, and lets hero and smith walk in unless they are
    // there.
    void greet(const std::string& headline);
    void addWayBack(Place back) { _returnButton = addReturnButton(back); }

    // While a making, a collection or a refining runs, the player can't leave.
    void setBusy(bool isBusy);
    bool takesInput() const { return !_isBusy; }
    // Poll once a frame: true when the stamp columns, the mail and the server's time have come.
    bool checkTimeRequestData();

    // Clears the stage for the lesson's talk. At its end the smith returns, and `ended` is called.
    void startLesson(Lesson::Plan plan, std::function<void()> ended = {});

    // The chosen slot's record; a locked one when there is no such slot.
    _MakeSlotData chosenSlot() const;
    // Names the chosen slot in the phone's notifications.
    std::string notificationKey() const;
    // Stores when the chosen slot will be finished, and arms the phone's notifications anew.
    void notifyAt(std::time_t finish);

    MakeChoice& _choice = _user.make.choice;

private:
    void showSmith();

    ReturnButton* _returnButton = nullptr;
    bool _isBusy = false;
};
