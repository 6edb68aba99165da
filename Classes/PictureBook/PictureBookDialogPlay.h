#pragma once

#include "Classes/PictureBook/BookScreen.h"
#include "GameLibs/Common/Dialog.h"

// Replays the chosen talk over its own background, and returns behind the curtain to its list.
class PictureBookDialogPlay : public BookScreen
{
public:
    void init() override;
    void proc() override;

private:
    struct Replay
    {
        _DialogSubData title;
        Dialog::Lines lines;
        Place list;
    };

    Replay takeQuestTalk();
    Replay takeEventTalk();
    Replay findMasterTalk() const;
    void returnDungeonSelect();
    void sceneBefore();

    Place _list;
    Dialog* _dialog = nullptr;
    bool _hasEnded = false;
};
