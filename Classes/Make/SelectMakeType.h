#pragma once

#include "Classes/Make/MakeScreen.h"

// Chooses the kind of product to make.
class SelectMakeType : public MakeScreen
{
public:
    void init() override;
};
