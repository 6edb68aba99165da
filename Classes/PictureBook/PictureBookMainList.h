#pragma once

#include "Classes/PictureBook/BookScreen.h"

// The picture book's top menu: six buttons, and a popup for each collection reward that the refresh
// has brought.
class PictureBookMainList : public BookScreen
{
public:
    void init() override;

private:
    void createMenu();
    void selectMonster();
    void selectItems(_ItemData::Kind kind);
    void viewRewardPopUp();
};
