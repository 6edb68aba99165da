#pragma once

#include "Classes/Make/MakeScreen.h"

// Which kind of goods is to be sold?
class SelectSellType : public MakeScreen
{
public:
    void init() override;
};
