#pragma once

#include "Classes/Make/MakeScreen.h"

// Is a weapon or a guard to be refined? On the first visit the smith explains refining.
class SelectRefineType : public MakeScreen
{
public:
    void init() override;
    void leave() override;

private:
    void createMenu();
    void startTutorial();

    engine::Weak<engine::Node> _campaignLabel;  // on the stage
};
