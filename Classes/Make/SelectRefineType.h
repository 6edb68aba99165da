#pragma once

#include "Classes/Make/MakeScreen.h"

// Chooses between refining a weapon and a guard. On the first visit the smith explains refining.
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
