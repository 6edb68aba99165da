#pragma once

#include "Classes/Make/MakeScreen.h"

// Chooses the category of weapon to make.
class SelectMakeCategory : public MakeScreen
{
public:
    void init() override;

private:
    void selectCateUtility(int category);
};
