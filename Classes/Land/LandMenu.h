#pragma once

#include "GameLibs/SubScene.h"

// The land's main page: six buttons below the stage, onto which the hero, the steward and the party
// walk. At step 4 of the tutorial its lesson runs here, and leads on to the workshop.
class LandMenu : public SubScene
{
public:
    void init() override;

private:
    void createMenu();
    void ardysSummon();
    void selectCommonFunc(Place goal);
    void selectPictureBook();
    void startLesson();
};
