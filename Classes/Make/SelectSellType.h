#pragma once

#include "Classes/Make/MakeScreen.h"

// Chooses the kind of goods to sell.
class SelectSellType : public MakeScreen
{
public:
    void init() override;
};
