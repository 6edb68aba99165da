#pragma once

#include "Classes/PictureBook/BookScreen.h"
#include "GameLibs/Common/Dialog.h"

// Replays the chosen talk over its own background, and returns behind the curtain to its list.
class PictureBookDialogPlay : public BookScreen
{
public:
    void init() override;

private:
    void returnDungeonSelect();
    void sceneBefore();
};
