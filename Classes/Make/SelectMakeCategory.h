#pragma once

#include "Classes/Make/MakeScreen.h"

// Which category of weapon is to be made?
class SelectMakeCategory : public MakeScreen
{
public:
    void init() override;

private:
    void selectCateUtility(int category);
};
