#pragma once

#include "Classes/Make/MakeScreen.h"

// Chooses between refining a weapon and a guard. On the first visit the smith explains refining.
class SelectRefineType : public MakeScreen
{
public:
    void init() override;

private:
    void createMenu();
    void startTutorial();
};
