#pragma once

#include "Classes/Make/MakeScreen.h"

// The workshop's menu: make, refine or sell. At its step of the tutorial the smith explains it.
class MakeMain : public MakeScreen
{
public:
    void init() override;

private:
    void createMenu();
    void createReturnButton();
    void startTutorial();
};
