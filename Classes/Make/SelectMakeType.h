#pragma once

#include "Classes/Make/MakeScreen.h"

// Which kind of product is to be made?
class SelectMakeType : public MakeScreen
{
public:
    void init() override;
};
